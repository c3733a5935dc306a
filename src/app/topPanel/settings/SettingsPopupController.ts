import { ConfigConstants } from '#core/config/ConfigConstants';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { type TailoredAdsConsentStatus, TailoredAdsStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';
import { CredentialType, CredentialTypeTools } from '#framework/enums/CredentialType';
import { INotificationsSettings } from '#framework/services/notifications/INotificationsSettings';
import { IGameSession } from '#framework/services/session/IGameSession';
import { AuthenticationUserContext } from '../../login/AuthenticationUserContext';
import { IAuthenticationFlowFacade } from '../../login/IAuthenticationFlowFacade';
import { IClipboardManager } from '../../services/ClipboardManager';
import { ISoundManager } from '../../services/ISoundManager';
import { WeavepassBonusAmountProvider } from '../../services/WeavepassBonusAmountProvider';
import { ReloginEvent } from '../../stages/stageEvents';
import { popup } from '../../ui/popups/Popup';
import type { GenericPopup } from '../../ui/popups/system/GenericPopup';
import { LogoutPopupResult } from '../../ui/popups/system/popupResults';
import { IScreenFactory } from '../../ui/popups/system/ScreenFactory';
import { FullScreen } from './FullScreen';
import { IPersonalAdsController } from './IPersonalAdsController';
import { SettingsPopup, type SettingsPopupConfiguration } from './SettingsPopup';
import { type SettingsPopupResult, SettingsPopupResultType } from './SettingsPopupResult';

const accounts = [
  { name: 'Facebook', type: CredentialType.SocialNetwork, choice: SettingsPopupResultType.ConnectToFacebook },
  { name: 'Weavepass', type: CredentialType.Weavepass, choice: SettingsPopupResultType.ConnectToWeavepass },
  { name: 'Apple', type: CredentialType.Apple, choice: SettingsPopupResultType.ConnectToApple },
  { name: 'Google', type: CredentialType.Google, choice: SettingsPopupResultType.ConnectToGoogle },
];

/** The switches of the device act and are stored at once; the consent to advertisements goes out at the end. */
export class SettingsPopupController extends popup({ view: SettingsPopup }) {
  private readonly screens = inject(IScreenFactory);
  private readonly gameSession = inject(IGameSession);
  private readonly sounds = inject(ISoundManager);
  private readonly notifications = inject(INotificationsSettings);
  private readonly connectBonus = inject(WeavepassBonusAmountProvider);
  private readonly clipboard = inject(IClipboardManager);
  private readonly authentication = inject(AuthenticationUserContext);
  private readonly authenticationFlow = inject(IAuthenticationFlowFacade);
  private readonly host = inject(ExternalApi);
  private readonly personalAds = inject.optional(IPersonalAdsController);
  private readonly deleteAccountUrl = inject(IDynamicConfig).getValueSafe(String, ConfigConstants.DELETE_ACCOUNT_URL);
  private readonly configuration = this.createConfiguration();
  private consentStatus: TailoredAdsConsentStatus | undefined;

  async configurePersonalAdsOption() {
    this.view.hidePersonalAdsOption();
    if (!this.configuration.isPersonalAdsEnabled) return;
    this.consentStatus = await this.personalAds?.getConsentStatusAsync();
    if (!this.consentStatus || this.view.isDisposed) return;
    this.view.showPersonalAdsOption(this.consentStatus.adsStatus === TailoredAdsStatus.Accepted);
  }

  async onNotificationsSwitched(isOn: boolean) {
    this.notifications.isEnabled = isOn;
    if (isOn) return;
    await this.showAsync(
      this.screens
        .getGenericPopup(this.stopToken)
        .withTitle('NOTIFICATIONS ARE OFF')
        .withText(['To get messages from us,', 'please change your settings'])
        .withButtons(['OK']),
    );
  }

  async onCopyUserIdClicked() {
    const { screens, stopToken } = this;
    const isCopied = this.clipboard.setText(`${this.view.userId}`);
    await this.showAsync(
      isCopied ? screens.clipboardSuccessPopup(stopToken) : screens.somethingWentWrongPopup(stopToken),
    );
  }

  async onFreeUpStorageInfoClicked() {
    await this.showAsync(this.screens.machineManagementInfoPopup(this.stopToken));
  }

  async openDeleteAccountPage() {
    if (this.host.openAddress(this.deleteAccountUrl ?? '')) return;
    await this.showAsync(this.screens.somethingWentWrongPopup(this.stopToken));
  }

  async showLogoutConfirmationPopup() {
    const waysBack = accounts.filter(({ type }) => this.authenticationFlow.waysBack.includes(type));
    const question = this.screens.logoutPopup(
      this.stopToken,
      waysBack.map(({ name }) => name),
    );
    if ((await this.showAsync(question)) !== LogoutPopupResult.Logout) return;
    this.view.dismiss();
    await this.events.sendMessageAsync(new ReloginEvent(CredentialType.Standalone));
  }

  getCredentialTypes(names: readonly string[] | undefined): CredentialType[] | undefined {
    return names?.flatMap((name) => CredentialTypeTools.tryParse(name) ?? []);
  }

  transformPopupResultToCredentialType(resultType: SettingsPopupResultType): CredentialType {
    return accounts.find(({ choice }) => choice === resultType)?.type ?? CredentialType.Standalone;
  }

  unsubscribe() {
    const { view } = this;
    view.freeUpStorageInfoClicked.remove(this.onFreeUpStorageInfoClicked, this);
    view.notificationsSwitched.remove(this.onNotificationsSwitched, this);
    view.copyUserIdClicked.remove(this.onCopyUserIdClicked, this);
    view.soundsSwitched.remove(this.onSoundsSwitched, this);
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    view.showTitle = true;
    view.userId = this.gameSession.sessionInfo?.userDbId ?? 0;
    view.configure(this.configuration);
    view.nodes.soundBtn.checked = this.sounds.soundsEnabled;
    view.nodes.notificationsBtn.checked = this.notifications.isEnabled;
    this.showFullScreenState();
    if (FullScreen.isSupported) this.owns(FullScreen.watch(() => this.showFullScreenState()));
    // The sound switch must not wait for a server.
    this.runAndForget(this.configurePersonalAdsOption(), 'Could not read the consent to personal ads');
    this.runAndForget(this.showConnectBonusAsync(), 'Could not show the bonus for connecting');

    view.soundsSwitched.add(this.onSoundsSwitched, this);
    view.fullScreenSwitched.add(this.onFullScreenSwitched, this, 'Could not switch the full screen');
    view.notificationsSwitched.add(this.onNotificationsSwitched, this, 'Could not switch the notifications');
    view.copyUserIdClicked.add(this.onCopyUserIdClicked, this, 'Could not copy the user id');
    view.freeUpStorageInfoClicked.add(this.onFreeUpStorageInfoClicked, this, 'Could not explain the storage');
    view.onDeleteAccount.add(this.openDeleteAccountPage, this, 'Could not open the page for deleting the account');
    view.logoutClicked.add(this.showLogoutConfirmationPopup, this, 'Could not log out');
  }

  protected override async onStartAsync(): Promise<SettingsPopupResult> {
    const result = await super.onStartAsync();
    this.runAndForget(this.storeAdsConsentAsync(result.isAdsAccepted), 'Could not store the consent to personal ads');
    // `Close` stands for the stand-alone account, and would sign the player out.
    if (result.resultType !== SettingsPopupResultType.Close) {
      this.events.sendMessage(new ReloginEvent(this.transformPopupResultToCredentialType(result.resultType)));
    }
    return result;
  }

  protected override onStop() {
    this.unsubscribe();
  }

  private createConfiguration(): SettingsPopupConfiguration {
    const active = this.getCredentialTypes(this.gameSession.sessionInfo?.activeCredentialTypes) ?? [];
    const isOffered = (type: CredentialType) => !active.includes(type) && this.authentication.isSupported(type);
    return {
      isPersonalAdsEnabled: !!this.personalAds,
      isFullScreenEnabled: FullScreen.isSupported,
      isNotificationsEnabled: this.host.isMobile(),
      isFreeUpStorageEnabled: this.host.isMobile(),
      isDeleteAccountEnabled: !!this.deleteAccountUrl,
      accountNames: accounts.filter(({ type }) => active.includes(type)).map(({ name }) => name),
      connections: accounts.filter(({ type }) => isOffered(type)).map(({ choice }) => choice),
    };
  }

  private async showConnectBonusAsync() {
    if (!this.configuration.connections.includes(SettingsPopupResultType.ConnectToWeavepass)) return;
    const coins = await this.connectBonus.getAmountAsync(this.disposeToken);
    if (coins > 0 && !this.view.isDisposed) this.view.showConnectBonus(coins);
  }

  private onSoundsSwitched() {
    this.sounds.soundsEnabled = this.view.nodes.soundBtn.checked;
  }

  private async onFullScreenSwitched() {
    try {
      await FullScreen.setAsync(this.view.nodes.fullScreenBtn.checked);
    } finally {
      this.showFullScreenState(); // the browser may have refused
    }
  }

  private showFullScreenState() {
    this.view.nodes.fullScreenBtn.checked = FullScreen.isOn;
  }

  private async storeAdsConsentAsync(isAccepted: boolean) {
    const former = this.consentStatus;
    if (!former || isAccepted === (former.adsStatus === TailoredAdsStatus.Accepted)) return;
    await this.personalAds?.setConsentAsync(former, isAccepted);
  }

  private async showAsync<T>(loading: Promise<GenericPopup<T>>): Promise<T> {
    using followUp = await loading;
    return await this.screen.showModalPopupV3Async(followUp, this.stopToken);
  }
}
