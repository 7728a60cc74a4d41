import { add_url_channel_id_scene, webToMiniMpMsg } from '../host'
import { get_channel_id, get_scene } from '../shared'
import * as blur from './blur'
import * as device from './device'
import * as geo from './geo'
import * as links from './links'
import * as location from './location'
import * as scan from './scan'
import * as settings from './settings'
import * as text from './text'

export const tools = {
  get_channel_id,
  get_scene,
  ...blur,
  ...device,
  ...geo,
  ...links,
  ...location,
  ...scan,
  ...settings,
  ...text,
  add_url_channel_id_scene,
  webToMiniMpMsg,
}
