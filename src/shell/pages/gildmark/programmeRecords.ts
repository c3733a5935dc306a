import { ArgumentException } from '#core/errors';
import * as plain from '#features/common/loyalty/gildmarkRecords';

type Source = plain.Source;

/** Each check throws when the source does not pass it. */
export class Validator {
  assert(condition: boolean, message: string) {
    if (!condition) throw new ArgumentException(message);
  }

  notNull(source: unknown, name: string): Source {
    this.assert(typeof source === 'object' && source !== null, `${name} must not be null.`);
    return source as Source;
  }

  existField(source: Source, ...names: string[]) {
    this.each(source, names, 'present', (value) => value !== undefined && value !== null);
  }

  existStringField(source: Source, ...names: string[]) {
    this.each(source, names, 'a text', (value) => typeof value === 'string');
  }

  numberField(source: Source, ...names: string[]) {
    this.each(source, names, 'a number', Number.isFinite);
  }

  notNegativeNumberField(source: Source, ...names: string[]) {
    this.each(source, names, 'a number from 0', (value) => typeof value === 'number' && value >= 0);
  }

  notNegativeIntegerField(source: Source, ...names: string[]) {
    this.each(source, names, 'a whole number from 0', (value) => Number.isInteger(value) && Number(value) >= 0);
  }

  private each(source: Source, names: string[], what: string, passes: (value: unknown) => boolean) {
    for (const name of names) this.assert(passes(source[name]), `The field ${name} must be ${what}.`);
  }
}

export class PricePointModel extends plain.PricePointModel {
  constructor(source: unknown, validator: Validator) {
    validator.numberField(validator.notNull(source, 'pricePointObj'), 'lowerBound', 'upperBound', 'baseRate');
    super(source);
    validator.assert(this.lowerBound <= this.upperBound, 'Lower bounds must equal or lower than upper bounds.');
  }

  getLowerBound = () => this.lowerBound;
  getUpperBound = () => this.upperBound;
  getBaseRate = () => this.baseRate;
}

export class BonusMultiplierModel extends plain.BonusMultiplierModel {
  override readonly rates: readonly PricePointModel[];

  constructor(data: unknown, validator: Validator) {
    const source = validator.notNull(data, 'bonusMultiplierObj');
    validator.existField(source, 'rates');
    validator.notNegativeNumberField(source, 'bonusMultiplier');
    super(source);
    this.rates = plain.listOf(source['rates']).map((rate) => new PricePointModel(rate, validator));
  }

  getRates = () => this.rates;
  getBonusMultiplier = () => this.bonusMultiplier;
}

export class ExchangeRateModel extends plain.ExchangeRateModel {
  override readonly statusPoints: BonusMultiplierModel;
  override readonly rewardCredits: BonusMultiplierModel;

  constructor(data: unknown, validator: Validator) {
    const source = validator.notNull(data, 'exchangeRateObj');
    validator.existField(source, 'statusPoints', 'rewardCredits');
    validator.notNegativeIntegerField(source, 'expiration');
    validator.existStringField(source, 'currency');
    super(source);
    this.statusPoints = new BonusMultiplierModel(source['statusPoints'], validator);
    this.rewardCredits = new BonusMultiplierModel(source['rewardCredits'], validator);
  }

  getStatusPoints = () => this.statusPoints;
  getRewardCredits = () => this.rewardCredits;
  getExpiration = () => this.expiration;
  getCurrency = () => this.currency;
}

export class TransactionEventModel extends plain.TransactionEventModel {
  constructor(data: unknown, validator: Validator) {
    const source = validator.notNull(data, 'transactionEventObj');
    validator.notNegativeNumberField(source, 'timestamp', 'amount');
    validator.existStringField(source, 'sourceApp', 'source', 'currency', 'transactionId');
    super(source);
  }

  getTimestamp = () => this.timestamp;
  getSourceApp = () => this.sourceApp;
  getSource = () => this.source;
  getAmount = () => this.amount;
  getCurrency = () => this.currency;
  getTransactionId = () => this.transactionId;
}

const expirationFields = [
  'lastYearSPs',
  'lastYearPercent',
  'decSPs',
  'decPercent',
  'statusIdBeforeExpiration',
] as const;

export class ExpirationResultNotificationModel {
  private readonly values: Record<(typeof expirationFields)[number], number>;

  constructor(data: unknown, validator: Validator) {
    const source = validator.notNull(data, 'expirationResultNotificationObj');
    validator.notNegativeNumberField(source, ...expirationFields);
    this.values = source as typeof this.values;
  }

  getLastYearSPs = () => this.values.lastYearSPs;
  getLastYearPercent = () => this.values.lastYearPercent;
  getDecSPs = () => this.values.decSPs;
  getDecPercent = () => this.values.decPercent;
  getStatusIdBeforeExpiration = () => this.values.statusIdBeforeExpiration;
}

/** Tells the programme's maintenance answer from a normal one. */
export class WAF {
  private readonly errorDescription: string;
  private readonly supportId: string;

  constructor(answerText: string) {
    const service = serviceOf(answerText);
    this.errorDescription = typeof service?.error_desc === 'string' ? service.error_desc : '';
    this.supportId = typeof service?.support_id === 'string' ? service.support_id : '';
  }

  hasError() {
    return this.errorDescription === 'MAINTENANCE';
  }

  getResponseData() {
    return { errorDescription: this.errorDescription, supportId: this.supportId };
  }
}

function serviceOf(text: string) {
  try {
    return (JSON.parse(text) as { service?: { error_desc?: unknown; support_id?: unknown } } | null)?.service;
  } catch {
    return undefined;
  }
}
