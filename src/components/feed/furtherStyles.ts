import ModelStyle8 from './model-style8.vue'
import ModelStyle12 from './model-style12.vue'
import ModelStyle13 from './model-style13.vue'
import ModelStyle14 from './model-style14.vue'
import ModelStyle15 from './model-style15.vue'
import ModelStyle16 from './model-style16.vue'
import ModelStyle17 from './model-style17.vue'
import ModelStyle19 from './model-style19.vue'
import ModelStyle20 from './model-style20.vue'
import ModelStyle21 from './model-style21.vue'
import ModelStyle22 from './model-style22.vue'
import ModelStyle23 from './model-style23.vue'
import ModelStyle24 from './model-style24.vue'
import ModelStyle25 from './model-style25.vue'
import ModelStyle26 from './model-style26.vue'
import ModelStyle29 from './model-style29.vue'
import ModelStyle30 from './model-style30.vue'
import type { FurtherStyles } from './styles'

export const furtherStyles: FurtherStyles = {
  8: ModelStyle8,
  12: ModelStyle12,
  13: ModelStyle13,
  14: ModelStyle14,
  15: ModelStyle15,
  16: ModelStyle16,
  17: ModelStyle17,
  18: ModelStyle8,
  19: ModelStyle19,
  20: ModelStyle20,
  21: ModelStyle21,
  22: ModelStyle22,
  23: ModelStyle23,
  24: ModelStyle24,
  25: ModelStyle25,
  26: ModelStyle26,
  27: ModelStyle22,
  29: ModelStyle29,
  30: ModelStyle30,
}
