/** Paths into the dynamic configuration. */
export const ConfigConstants = {
  API_PATH: 'servers:api_path',
  DELETE_ACCOUNT_URL: 'other:delete_account_url',
  APP_NAME: 'other:app_name',
  LOADING_TEXTS: 'other:loading_texts',
  APPBOY_SDK_KEY: 'other:appboy_sdk_key',
  APPBOY_SENDER_ID: 'other:appboy_sender_id',
  WEAVE_PASS_LOGIN_PERCENT_KEY: 'other:weave_pass_login_percent_key',
  ALL_MINE_ROOM_PAGE: 'other:all_mine_room_page',
  X_MAS_3_ROOM_PAGE: 'other:x_mas_3_room_page',
  X_MAS_4_ROOM_PAGE: 'other:x_mas_4_room_page',
  REMOTE_ASSETS_PACKAGES: 'other:remote_assets_packages',
  REMOTE_ASSETS_MAX_ATTEMPTS: 'other:remote_assets_max_attempts',
  REMOTE_ASSETS_ATTEMPT_TIME_OUT: 'other:remote_assets_attempt_time_out',
  DOWNLOAD_IMAGES_TIME_TRAVEL_BONUS: 'other:download_images_time_travel_bonus',
} as const;
