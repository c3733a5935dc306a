import { enumOf, json, list, string, transient } from '#core/records/fields';
import { QlmStatusType, QlmStatusTypeTools } from '#framework/enums/QlmStatusType';

export const PromotionKind = { SP_MULTIPLIER: 'SP_MULTIPLIER', RC_MULTIPLIER: 'RC_MULTIPLIER' } as const;

export class GildmarkPromotion {
  type = string();
  startTime = 0;
  endTime = 0;
  statusPointsMultiplier = 1;
  rewardCreditsMultiplier = 1;
}

export class HalvernDataAnswer {
  /** 0 is a success. */
  resultCode = 0;
  rawData = transient('');
}

export class WidgetDataAnswer extends HalvernDataAnswer {
  status = enumOf(QlmStatusTypeTools, QlmStatusType.Bronze);
  /** The source of an `ExchangeRateModel`. */
  exchangeRate = json();
  promotions = list(GildmarkPromotion, []);
  isObsoleteAPI = false;
  timestamp = 0;
  /** A new player is in the second session and has not seen the welcome yet. */
  isWelcomeDue = false;
}

export enum GildmarkErrorCode {
  RequestFailed = 1,
  ParsingFailed = 2,
  NoSession = 3,
  Refused = 7,
  Maintenance = 8,
}

export class WidgetDataEvent {
  static readonly RECEIVED = 'WidgetDataEvent.received';
  static readonly ERROR = 'WidgetDataEvent.error';

  constructor(
    readonly type: string,
    readonly data?: HalvernDataAnswer,
    readonly errorCode?: GildmarkErrorCode,
  ) {}
}

export class HalvernDataEvent {
  static readonly RECEIVED = 'HalvernDataEvent.received';
  static readonly ERROR = 'HalvernDataEvent.error';

  constructor(
    readonly type: string,
    readonly data?: HalvernDataAnswer,
    readonly errorCode?: GildmarkErrorCode,
  ) {}
}
