import { ExternalApi } from '#core/host/ExternalApi';
import { BrowserName, BrowserUtils } from '#engine/platform/web/BrowserUtils';
import { Event, type EventValue } from '#net/eventstream/Event';

type ValuesOf<F extends readonly string[]> = { -readonly [Place in keyof F]?: EventValue };

/** Takes one value for each field, in their order, and stores them as they come. */
const builder =
  <const F extends readonly string[] = []>(name: string, fields?: F) =>
  (...values: ValuesOf<F>) =>
    new Event(
      name,
      fields?.map((field, place) => [field, values[place]]),
    );

// prettier-ignore
const IN_APP_IMPRESSION = [
  'tran_funnel_id', 'in_app_id', 'in_app_name', 'image_url', 'in_app_type', 'priority', 'next_mca_rorate_after',
  'next_mca_in_app_id', 'action', 'action_data', 'group',
] as const;
// prettier-ignore
const PAYMENT_PAGE_IMPRESSION = [
  'tran_funnel_id', 'image_url', 'buy_button_url', 'page_id', 'promo_code', 'promo_code_multiplier',
] as const;
// prettier-ignore
const PO_IMPRESSION = [
  'tran_funnel_id', 'image_url', 'po_id', 'page_id', 'cost', 'sku_id', 'quantity', 'quantity_dynamic_area_image_url',
  'discount_percentage_dynamic_area_image_url', 'discount_percentage', 'quantity_after_cross_out',
  'is_enable_cross_out', 'is_upsale_po', 'asset_id', 'version',
] as const;
// prettier-ignore
const LOGIN = [
  'funnel_id', 'link_type', 'link', 'credential_type', 'credential_value', 'carrier', 'user_agent', 'appsflyer_id',
] as const;
// prettier-ignore
const STORE = [
  'event_type', 'page_config_id', 'client_date_time', 'destination_line', 'number_of_positions', 'number_of_lines',
  'daily_bonus_position', 'is_boosted', 'is_vip', 'is_elite', 'po_position',
] as const;
const MONETIZATION_DIALOG = ['funnel_id', 'image_url', 'sku_id', 'cost', 'dialog'] as const;
// prettier-ignore
const PAYMENT_RECOVERY = [
  'tran_funnel_id', 'product_type', 'product_name', 'transaction_id', 'status', 'product_cost', 'error',
  'error_description',
] as const;
const ELAPSED = ['reload_elapsed_ms', 'resume_elapsed_ms'] as const;
const WIDGET = ['widget_type', 'offer_id', 'position', 'page_id', 'in_app_id'] as const;
const FAILED_ATTEMPT = ['attempt', 'transport', 'reason'] as const;

const FIRST_CHROMIUM_EDGE = 84;

function detectBrowser(): [name?: string, version?: string] {
  if (!ExternalApi.instance.isWeb()) return [];
  const { browser, browserVersion } = BrowserUtils.INSTANCE;
  const isChromiumEdge = browser === BrowserName.MicrosoftEdge && parseFloat(browserVersion) >= FIRST_CHROMIUM_EDGE;
  return [isChromiumEdge ? BrowserName.ChromiumEdge : browser, browserVersion];
}

/** The catalogue of the analytics events, one builder for each. */
// prettier-ignore
export class EventStreamEventFactory {
  // In-app messages
  static readonly inAppImpressionSuccess = builder('in_app_impression_success', IN_APP_IMPRESSION);
  static readonly inAppImpressionFail = builder('in_app_impression_fail', IN_APP_IMPRESSION);
  static readonly inAppUserAction = builder('in_app_user_action', [
    'tran_funnel_id', 'in_app_id', 'in_app_name', 'image_url', 'user_action', 'action', 'action_data', 'group',
    'priority', 'in_app_type', 'video_length', 'replay_video_length', 'original_video_length',
  ]);
  static readonly inAppImpressionOpen = builder('in_app_impression_open', [
    'open_source', 'in_app_id', 'number_inapps', 'has_inapps', 'is_viewed', 'is_last_inapp_viewed', 'inapps_type',
    'spot_id',
  ]);
  static readonly inAppImpressionClose = builder('in_app_impression_close', [
    'status_changed', 'inapps_left', 'last_inapp_status_changed', 'is_active_tab', 'has_inapps', 'is_viewed',
    'is_last_inapp_viewed', 'inapps_type', 'spot_id',
  ]);
  static readonly inAppImpressionViewed = builder('in_app_impression_viewed', [
    'inapps_type', 'in_app_id', 'spot_id', 'inapps_left', 'in_app_name', 'video_length', 'replay_video_length',
    'original_video_length',
  ]);

  // Payments and offers
  static readonly paymentPageImpressionSuccess = builder('payment_page_impression_success', PAYMENT_PAGE_IMPRESSION);
  static readonly paymentPageImpressionFail = builder('payment_page_impression_fail', PAYMENT_PAGE_IMPRESSION);
  static readonly paymentPageUserAction = builder('payment_page_user_action', [
    'tran_funnel_id', 'image_url', 'buy_button_url', 'user_action', 'option_cost', 'option_sku_id',
    'chosen_option_number', 'option_quantity', 'is_quick_buy_payment', 'sku_additional_data', 'page_id',
  ]);
  static readonly paymentFailed = builder('payment_failed', [
    'tran_funnel_id', 'product_type', 'product_name', 'transaction_id', 'transaction_status', 'product_cost',
    'status', 'error', 'error_description', 'purchase_data', 'is_nps',
  ]);
  static readonly paymentSuccess = builder('payment_success', [
    'tran_funnel_id', 'product_type', 'product_name', 'transaction_id', 'product_cost', 'status', 'error',
    'error_description', 'purchase_data', 'is_nps',
  ]);
  static readonly paymentRecovered = builder('payment_recovered', PAYMENT_RECOVERY);
  static readonly paymentRecoveryFailed = builder('payment_recovery_failed', PAYMENT_RECOVERY);
  static readonly paymentFlowStep = builder('payment_flow_step', ['step', 'transaction_id', 'product_name', 'error']);
  static readonly userBuyAction = builder('user_buy_action', ['tran_funnel_id', 'source', 'market', 'application_state']);
  static readonly monetizationDialogUserAction = builder('monetization_dialog_user_action', [
    'funnel_id', 'user_action', 'cost',
  ]);
  static readonly poImpressionSuccess = builder('po_impression_success', PO_IMPRESSION);
  static readonly poImpressionFail = builder('po_impression_fail', PO_IMPRESSION);
  static readonly poUserAction = builder('po_user_action', [
    'tran_funnel_id', 'image_url', 'po_id', 'page_id', 'user_action', 'option_sku_id', 'option_quantity',
    'discount_percentage', 'quantity_after_cross_out', 'enable_cross_out', 'is_upsale_po', 'asset_id', 'version',
  ]);
  static readonly qpxa2GameUserAction = builder('qpxa2_game_user_action', [
    'tran_funnel_id', 'qpxa_id', 'user_action', 'orig_tran_id', 'winning_multiplier', 'orig_transaction_coins',
    'win_total_coins_amount', 'qpxa_cost',
  ]);
  static readonly areYouSurePpTooltipAction = builder('are_you_sure_pp_tooltip_action', ['funnel_id', 'action']);
  static readonly areYouSurePpTooltipImpressionSuccess = builder('are_you_sure_pp_tooltip_impression_success', [
    'funnel_id',
  ]);
  static readonly areYouSurePpTooltipImpressionFail = builder('are_you_sure_pp_tooltip_impression_fail', ['funnel_id']);
  static readonly boostModeDialogAction = builder('boost_mode_dialog_action', ['funnel_id', 'action', 'source']);
  static readonly boostModeDialogImpressionSuccess = builder('boost_mode_dialog_impression_success', [
    'funnel_id', 'source',
  ]);
  static readonly boostModeDialogImpressionFail = builder('boost_mode_dialog_impression_fail', ['funnel_id', 'source']);
  static readonly monetizationDialogImpressionSuccess = builder('monetization_dialog_impression_success', MONETIZATION_DIALOG);
  static readonly monetizationDialogImpressionFail = builder('monetization_dialog_impression_fail', MONETIZATION_DIALOG);
  static readonly quickRefillUserAction = builder('quick_refill_user_action', [
    'funnel_id', 'action', 'is_quick_refill',
  ]);

  // The store
  static readonly exploreElite = builder('explore_elite', STORE);
  static readonly compareToVip = builder('compare_to_vip', STORE);
  static readonly contactHost = builder('contact_host', STORE);
  static readonly offerClicked = builder('offer_clicked', [
    ...STORE, 'offer_position', 'page_option_id', 'sale_type', 'tran_ticket',
  ]);
  static readonly returnToStore = builder('return_to_store', STORE);
  static readonly enterStore = builder('enter_store', [...STORE, 'tran_funnel_id']);
  static readonly closeStore = builder('close_store', [...STORE, 'tran_funnel_id']);

  // Signing in
  static readonly loginTrackingWindows = builder('login_tracking_windows', [
    ...LOGIN, 'package_specific_token', ...ELAPSED,
  ]);
  static readonly loginTrackingIos = builder('login_tracking_ios', [
    ...LOGIN, 'id_vendor', 'id_advertiser', ...ELAPSED, 'sound_volume_level', 'storeFront',
  ]);
  static readonly loginTrackingAndroid = builder('login_tracking_android', [
    ...LOGIN, 'id_android', 'advertising_id', 'build_serial', ...ELAPSED,
  ]);

  /** Takes the values of the Windows event; a page has no package token. */
  static loginTrackingWeb(...values: Parameters<typeof EventStreamEventFactory.loginTrackingWindows>): Event {
    const { fields } = EventStreamEventFactory.loginTrackingWindows(...values);
    fields.delete('package_specific_token');
    return new Event('login_tracking_web', fields);
  }

  // The loading funnel
  static applicationStarted(
    percent?: EventValue, elapsed?: EventValue, funnelId?: EventValue, startType?: EventValue, architecture?: EventValue,
  ): Event {
    const build = builder('application_started', [
      'segmentation_client_percent', 'time_elapsed_ms', 'funnel_id', 'start_type', 'device_architecture', 'browser',
      'browser_version',
    ]);
    return build(percent, elapsed, funnelId, startType, architecture, ...detectBrowser());
  }

  /** The last five values come in another order than their fields. */
  static loginComplete(
    percent?: EventValue, elapsed?: EventValue, funnelId?: EventValue, architecture?: EventValue,
    userServiceVersion?: EventValue, startType?: EventValue, gaid?: EventValue, attributionId?: EventValue,
    totalRam?: EventValue, resolution?: EventValue, installSource?: EventValue, loginMethod?: EventValue,
    soundState?: EventValue,
  ): Event {
    const build = builder('login_complete', [
      'segmentation_client_percent', 'time_elapsed_ms', 'funnel_id', 'device_architecture', 'user_service_version',
      'start_type', 'gaid', 'appsflyer_id', 'login_method', 'sound_currentState', 'total_ram', 'resolution',
      'install_source',
    ]);
    return build(
      percent, elapsed, funnelId, architecture, userServiceVersion, startType, gaid, attributionId,
      loginMethod, soundState, totalRam, resolution, installSource,
    );
  }

  static readonly clientReady = builder('client_ready', [
    'segmentation_client_percent', 'connection_type', 'assets_resolution', 'aspect_ratio', 'time_elapsed_ms',
    'time_elapsed_from_login', 'start_type', 'funnel_id', 'device_architecture', 'user_service_version', 'total_ram',
    'start_source',
  ]);
  static readonly assetsReady = builder('assets_ready', [
    'segmentation_client_percent', 'time_elapsed_ms', 'funnel_id', 'assets_type', 'asset_size', 'time_to_load_asset',
    'status',
  ]);
  static readonly appsflyerInitialized = builder('appsflyer_initialized', [
    'appsflyer_id', 'gaid', 'device_identifier', 'udid', 'idfa', 'idfv', 'link', 'sdk_version', 'platform_id',
    'advertising_id', 'funnel_id',
  ]);
  static readonly updatesTutorial = builder('updates_tutorial', ['tutorial', 'step']);
  static readonly ftuePath = builder('ftue_path', ['step', 'segmentation_client_percent']);
  static readonly ftuePathAssets = builder('ftue_path_assets', ['assets', 'status']);
  static readonly ftuePathFlow = builder('ftue_path_flow', ['info']);

  // Diagnostics
  static readonly userService2Error = builder('user_service2_error', [
    'url', 'request', 'response_time_ms', 'elapsed', 'title', 'description', 'reload_elapsed_ms', 'resume_elapsed_ms',
  ]);
  static readonly anrLog = builder('anr_log', [
    'client_log', 'device', 'anr_id', 'anr_ordinal_number', 'anr_occurred_at', 'anr_occurred_after_seconds',
    'anr_main_thread_stacktrace', 'anr_stacktrace_hash', 'anr_threads_dump', 'anr_threads_list',
    'anr_detected_after_seconds', 'anr_loop_cycle_took_seconds',
  ]);
  static readonly applicationErrorsTracking = builder('application_errors_tracking', [
    'error_type', 'message', 'exception',
  ]);
  static readonly featureInformation = builder('feature_information', ['feature', 'source', 'message', 'detail']);
  static readonly featureLoadingTime = builder('feature_loading_time', ['feature', 'argument', 'time_elapsed_ms']);
  static readonly assetRemoval = builder('asset_removal', ['bundle_id', 'reason']);
  static readonly bundlesOutdated = builder('bundles_outdated');
  static readonly bonusServiceRequestedBonusNotFound = builder('bonus_service_requested_bonus_not_found', [
    'bonus_id', 'bonus_type',
  ]);
  static readonly videoFail = builder('video_fail', ['video_url', 'reason']);
  static readonly pushToken = builder('push_token', ['token']);

  // Messaging
  static readonly messagingConnecting = builder('messaging_connecting', ['url']);
  static readonly messagingConnectSucceeded = builder('messaging_connect_succeeded');
  static readonly messagingConnectAttemptFailed = builder('messaging_connect_attempt_failed', FAILED_ATTEMPT);
  static readonly messagingDisconnected = builder('messaging_disconnected', ['reason']);
  static readonly restartAppPopupTracking = builder('restart_app_popup_tracking', ['popup_type', 'reason', 'is_hidden']);
  static readonly sessionReconnectTracking = builder('session_reconnect_tracking', ['error_code']);
  static readonly resourceLoadFailed = builder('resource_load_failed', ['error', 'is_in_slot']);
  static readonly messagingReconnecting = builder('messaging_reconnecting');
  static readonly messagingReconnectFailed = builder('messaging_reconnect_failed', ['reason']);
  static readonly fallbackMessagingActivated = builder('fallback_messaging_activated', ['reason']);
  static readonly fallbackMessagingDeactivated = builder('fallback_messaging_deactivated', ['reason']);
  static readonly fallbackMessagingMessageReceived = builder('fallback_messaging_message_received', ['message_key']);
  static readonly messagingConnectingN = builder('messaging_connecting_n', ['url']);
  static readonly messagingConnectSucceededN = builder('messaging_connect_succeeded_n');
  static readonly messagingConnectAttemptFailedN = builder('messaging_connect_attempt_failed_n', FAILED_ATTEMPT);
  static readonly messagingDisconnectedN = builder('messaging_disconnected_n', ['reason']);
  static readonly messagingReconnectingN = builder('messaging_reconnecting_n');
  static readonly messagingReconnectFailedN = builder('messaging_reconnect_failed_n', ['reason']);
  static readonly fallbackMessagingActivatedN = builder('fallback_messaging_activated_n', ['reason']);
  static readonly fallbackMessagingDeactivatedN = builder('fallback_messaging_deactivated_n', ['reason']);
  static readonly fallbackMessagingMessageReceivedN = builder('fallback_messaging_message_received_n', ['message_key']);
  static readonly maasSlotMessagingSuccessfully = builder('maas_slot_messaging_successfully', ['text']);
  static readonly maasSlotMessagingFallback = builder('maas_slot_messaging_fallback', ['text']);
  static readonly maasSlotMessagingFailed = builder('maas_slot_messaging_failed', ['text']);
  static readonly challenges2MessageReceived = builder('challenges2_message_received', [
    'message_name', 'trigger', 'payload',
  ]);
  static readonly collectiblesChestMessageReceived = builder('collectibles_chest_message_received', [
    'album_id', 'chest_id', 'chest_type', 'trigger_type',
  ]);

  // Consent and profile
  static readonly ccpaPopupImpressionStarted = builder('ccpa_popup_impression_started');
  static readonly ccpaPopupImpressionSuccess = builder('ccpa_popup_impression_success', ['source']);
  static readonly ccpaPopupImpressionFailed = builder('ccpa_popup_impression_failed');
  static readonly gdprPopupOpen = builder('gdpr_popup_open');
  static readonly gdprPopupClosed = builder('gdpr_popup_closed');
  static readonly gdprPopupError = builder('gdpr_popup_error', ['error', 'description']);
  static readonly emailUserProfileClick = builder('email_user_profile_click', ['control']);
  static readonly userProfileEmailErrorTooltipImpressionSuccess =
    builder('user_profile_email_error_tooltip_impression_success');
  static readonly userProfileEmailErrorTooltipImpressionFail =
    builder('user_profile_email_error_tooltip_impression_fail');

  // The lobby
  static readonly adsVideoStarted = builder('ads_video_started', ['placement']);
  static readonly adsVideoRewarded = builder('ads_video_rewarded', ['placement', 'source', 'reward']);
  static readonly adsVideoFailed = builder('ads_video_failed', ['reason']);
  static readonly hlrEnteringRoom = builder('hlr_entering_room', ['source']);
  static readonly deeplinkInitialTracking = builder('deeplink_initial_tracking', ['link', 'campaign']);
  static readonly hlrLeavingRoom = builder('hlr_leaving_room');
  static readonly widgetImpressionSuccess = builder('widget_impression_success', WIDGET);
  static readonly widgetImpressionFailure = builder('widget_impression_failure', WIDGET);
  static readonly widgetAction = builder('widget_action', ['action', ...WIDGET]);

  // Features
  static readonly completePalace = builder('complete_palace');
  static readonly craftingAction = builder('crafting_action', ['action', 'success', 'special_dish']);
  static readonly endGameBannerSuccess = builder('end_game_banner_success', ['game_id', 'game_name']);
  static readonly endGameBannerAction = builder('end_game_banner_action', ['game_id', 'game_name', 'action']);
  static readonly gameRoomLobbyAction = builder('game_room_lobby_action', ['action']);
  static readonly gameRoomLobbySuccess = builder('game_room_lobby_success', ['game_id']);
  static readonly gameRoomGameSuccess = builder('game_room_game_success', ['game_id']);
  static readonly gameRoomPaymentPage = builder('game_room_payment_page', ['game_id']);
  static readonly legacyBonusAction = builder('legacy_bonus_action', ['action']);
  static readonly legacyBonusImpressionSuccess = builder('legacy_bonus_impression_success');
  static readonly legacyBonusImpressionFail = builder('legacy_bonus_impression_fail');
  static readonly legionAction = builder('legion_action', ['action']);
  static readonly legionImpressionSuccess = builder('legion_impression_success', ['impression']);
  static readonly legionImpressionFailed = builder('legion_impression_failed', ['impression']);
  static readonly vurevidDataState = builder('vurevid_data_state', ['state']);
  static readonly odysseyHowToPlayButtonClick = builder('odyssey_how_to_play_button_click');
  static readonly odysseyMenuButtonClick = builder('odyssey_menu_button_click');
  static readonly odysseyTutorialPage = builder('odyssey_tutorial_page', ['page']);
  static readonly odysseyUpgradeButtonClicked = builder('odyssey_upgrade_button_clicked', ['value']);
  static readonly rtSlotDownloadingStatus = builder('rt_slot_downloading_status', ['status']);
  static readonly rtSlotDownloadingProgress = builder('rt_slot_downloading_progress', ['machine_id', 'progress']);
  static readonly rtSlotNegativeCheck = builder('rt_slot_negative_check', ['machine_id', 'reason']);
  static readonly superBonusUserSpin = builder('super_bonus_user_spin', ['spin_type']);
}
