/** Paths into the dynamic configuration. */
export const ConfigConstants = {
  API_PATH: 'servers:api_path',
  APPBOY_SDK_KEY: 'other:appboy_sdk_key',
  APPBOY_SENDER_ID: 'other:appboy_sender_id',
  WEAVE_PASS_LOGIN_PERCENT_KEY: 'other:weave_pass_login_percent_key',
  ALL_MINE_ROOM_PAGE: 'other:all_mine_room_page',
  X_MAS_3_ROOM_PAGE: 'other:x_mas_3_room_page',
  X_MAS_4_ROOM_PAGE: 'other:x_mas_4_room_page',
} as const;
