#pragma once

#include "types/enums.h"

namespace Utils::Localization::Generated {

// The texts that content refers to by key.
ENUM(ELocalizationKey, (none, 0), (btn_end, 1), (btn_start, 2), (storyline_fishv_m1_descr1, 3),
     (storyline_fishv_m1_descr2, 4), (storyline_fishv_m1_descr3, 5), (storyline_fishv_m1_descr4, 6),
     (storyline_fishv_m1_note1, 7), (storyline_fishv_m1_note2, 8), (storyline_fishv_m1_q1_dialog1, 9),
     (storyline_fishv_m1_q1_task, 10), (storyline_fishv_m1_q2_dialog1, 11), (storyline_fishv_m1_q2_task, 12),
     (storyline_fishv_m1_q3_dialog1, 13), (storyline_fishv_m1_q3_task, 14),
     (storyline_fishv_m1_q4_dialog1, 15), (storyline_fishv_m1_q4_dialog2, 16),
     (storyline_fishv_m1_q4_dialog3, 17), (storyline_fishv_m1_q4_task, 18), (storyline_fishv_q1, 19),
     (task_1, 20), (text_sample, 21), (tutor_q1_descr, 22), (btn_sandbox, 23), (btn_more, 24),
     (btn_restore, 25), (btn_support, 26), (btn_back, 27), (img_title, 28), (snd_title, 29),
     (storyline_fishv_m1_note2_dialog1, 30))

}  // namespace Utils::Localization::Generated
