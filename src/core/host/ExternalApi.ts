import type { ILifetimeScope } from '../di/ILifetimeScope';
import { Logger } from '../logging/Logger';
import { Signal } from '../signals/Signal';
import { ExternalApiBase, type HostRecord } from './ExternalApiBase';
import { IVarnicaDeviceInfo } from './IVarnicaDeviceInfo';
import { PlatformType } from './PlatformType';
import { WrapperCall } from './WrapperCall';

export interface HostInsets {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}
type HostCallback = (...values: any[]) => unknown;

const trackingKeys = [
  'asset_url',
  'browser_version',
  'click_url',
  'flash_version',
  'ip_address',
  'language',
  'os_version',
  'user_agent',
];

/** The client's side of the boundary to its host, the web page or the phone shell. */
export class ExternalApi {
  static readonly instance = new ExternalApi();

  readonly rewardedVideoAdRewarded = new Signal<[details?: unknown]>();
  readonly rewardedVideoAdClosed = new Signal();
  readonly rewardedVideoAdOpened = new Signal();
  readonly videoAvailabilityChangedInIronSource = new Signal<[isAvailable: boolean]>();
  readonly getPaymentPageInfoCalled = new Signal<[request: unknown]>();
  readonly createTransactionCalled = new Signal<[request: unknown]>();
  readonly bannerShownOccurred = new Signal<[banner: unknown]>();
  readonly bannerClickOccurred = new Signal<[banner: unknown]>();
  readonly eventStreamEventOccurred = new Signal<[event: unknown]>();

  /** The purchases that the host has handed over. */
  readonly purchases: unknown[] = [];
  // The payment code installs these for the host to call.
  getPurchasesResultFunction: HostCallback | undefined;
  waitForTransactionCallback: HostCallback | undefined;
  cancelTransactionCallback: HostCallback | undefined;
  transactionFailedCallback: HostCallback | undefined;

  // Both are set at start-up.
  game: object | undefined;
  container: ILifetimeScope | undefined;
  /** How often the client has asked for a reload. */
  reloaded = 0;

  private readonly log = new Logger('ExternalApi');
  constructor(private readonly ownHost?: ExternalApiBase) {}

  private get host(): ExternalApiBase {
    return this.ownHost ?? ExternalApiBase.instance;
  }

  getVar(name: string): unknown {
    return this.host.getVar(name);
  }

  getParameter(name: string): string | undefined {
    return this.host.getParameter(name);
  }

  /** The page's address loses these parameters, so that a reload does not find them again. */
  forgetParameters(names: readonly string[]) {
    this.tell('forgetParameters', names);
  }

  consumeIntent() {
    this.host.consumeIntent();
  }

  tryCall<T>(name: string, values: readonly unknown[], defaultValue: T): T {
    return this.host.tryCall(name, values, defaultValue);
  }

  isMobile(): boolean {
    return this.host.isNative();
  }

  isWeb(): boolean {
    return !this.host.isNative();
  }

  /** "Prod" unless the host says otherwise, so that nothing meant for developers is on by accident. */
  getStageLabel(): string {
    return (this.getVar('stageLabel') as string | undefined) ?? 'Prod';
  }

  isUiTestMode(): boolean {
    return this.getStageLabel() !== 'Prod' && 'uitest' in globalThis;
  }

  getResoursesHeight(): string {
    return this.host.getResoursesHeight();
  }

  getClientTrackingProperties(): [key: string, value: unknown][] {
    const tracking = this.host.getClientTrackingObject();
    return trackingKeys.map((key) => [key, tracking[key]]);
  }

  getInstallSource(): string {
    const device = this.container?.resolveOptional(IVarnicaDeviceInfo);
    if (!device) return 'null';
    if (device.platformType !== PlatformType.Android || device.marketType !== 'googleplay') return 'not applicable';
    const source = new WrapperCall('window.__native.getInstallSource', this.host).withDefaultValue('null').invoke();
    return typeof source === 'string' && source ? source : 'null';
  }

  getSafeInsets(): HostInsets | undefined {
    return this.tryCall<HostInsets | undefined>('__native.getSafeInsets', [], undefined) ?? undefined;
  }

  getDeviceInfoModel(): (HostRecord & { readonly guid?: string }) | undefined {
    return this.tryCall('getDeviceInfoModel', [], undefined) ?? undefined;
  }

  /** Opens a page or a mail outside the game. Returns false when the host cannot. */
  openAddress(address: string, target: '_blank' | '_self' = '_blank'): boolean {
    return this.tryCall<unknown>('open', [address, target, 'noopener'], false) !== false;
  }

  /** Asks the host to open the page for rating the game. The host may throw. */
  openRatePage(): string {
    return this.tryCall('openRatePage', [], '');
  }

  /** Asks the host to share a text. The host may throw. */
  share(subject: string, text: string) {
    this.tell('share', subject, text);
  }

  reloadApp() {
    this.reloaded++;
    (this.host.findFunction('reloadApp') ?? this.host.findFunction('location.reload'))?.();
  }

  firstUserSpin(userDbId: number) {
    this.tell('firstUserSpin', userDbId);
  }

  hasPhonePreloader(): boolean {
    return this.host.findFunction('__nativePreloader.setStage') !== undefined;
  }

  setPreloaderStage(stage: 'splash' | 'login') {
    this.tell('__nativePreloader.setStage', stage);
  }

  /** Tells the host to hide its loading screen, because the client now draws its own. */
  hidePreloader() {
    this.tell(this.isMobile() ? '__nativePreloader.hide' : 'hidePreloader');
  }

  /**
   * Asks the host to show why the client cannot draw: it has no connection and keeps trying, or it cannot start at all.
   */
  showStartTrouble(kind: 'connection' | 'graphics' | 'failure') {
    this.tell('showStartTrouble', kind);
  }

  showFBButton() {
    this.tell('showFBButton');
  }

  showWPButton() {
    this.tell('showWPButton');
  }

  showGoogleButton() {
    this.tell('showGoogleButton');
  }

  isFbConnected(): boolean {
    return this.tryCall('isFbConnected', [], false);
  }

  /** Whether the host has a sign-in of its own, which it then opens. */
  connectToFacebook(): boolean {
    const connect = this.host.findFunction('connectToFacebook');
    connect?.();
    return !!connect;
  }

  logout() {
    this.tell('logout');
  }

  findObject(name: string): object | undefined {
    return this.host.findObject(name);
  }

  /** Returns whether the text was copied, or `undefined` when the host has no clipboard. It never throws. */
  copyToClipboard(text: string): boolean | undefined {
    try {
      const setData = this.host.findFunction('clipboardData.setData');
      if (setData) return setData('Text', text) as boolean;
      return this.tryCall('document.queryCommandSupported', ['copy'], false) ? copyByCommand(text) : undefined;
    } catch (error) {
      this.log.error('The clipboard cannot be reached', error);
      return undefined;
    }
  }

  private tell(name: string, ...values: unknown[]) {
    this.tryCall(name, values, undefined);
  }
}

function copyByCommand(text: string): boolean {
  const area = document.createElement('textarea');
  area.textContent = text;
  area.style.position = 'fixed'; // or the page scrolls to it
  document.body.appendChild(area);
  try {
    area.select();
    return document.execCommand('copy');
  } catch (error) {
    console.warn('Copy to clipboard failed.', error);
    return false;
  } finally {
    document.body.removeChild(area);
  }
}
