import { get_channel_id, get_scene } from '../shared'

export const tools = { get_channel_id, get_scene }
