import { add_url_channel_id_scene, webToMiniMpMsg } from '../host'
import { get_channel_id, get_scene } from '../shared'
import * as device from './device'
import * as links from './links'
import * as maps from './maps'
import * as scan from './scan'
import * as settings from './settings'

export const tools = {
  get_channel_id,
  get_scene,
  ...device,
  ...links,
  ...maps,
  ...scan,
  ...settings,
  add_url_channel_id_scene,
  webToMiniMpMsg,
}
