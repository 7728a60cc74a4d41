import { get_channel_id, get_scene } from '../shared'
import * as blur from './blur'
import * as geo from './geo'
import * as text from './text'

export const tools = { get_channel_id, get_scene, ...blur, ...geo, ...text }
