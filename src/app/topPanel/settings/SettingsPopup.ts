import { Signal } from '#core/signals/Signal';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { ui } from '../../ui/controls/ui';
import { PopupV3Layout } from '../../ui/popups/PopupV3Layout';
import { NavigationSettings } from '../../ui/screen/NavigationSettings';
import { settingsPopup } from './Settings.scene';
import { SettingsPopupResult, SettingsPopupResultType } from './SettingsPopupResult';

/** What the settings offer on this platform, to this player. */
export interface SettingsPopupConfiguration {
  readonly isPersonalAdsEnabled: boolean;
  readonly isFullScreenEnabled: boolean;
  readonly isNotificationsEnabled: boolean;
  readonly isFreeUpStorageEnabled: boolean;
  readonly isDeleteAccountEnabled: boolean;
  /** The accounts that the player is signed in with; none for a guest. */
  readonly accountNames: readonly string[];
  readonly connections: readonly SettingsPopupResultType[];
}

const connectButtons = [
  [SettingsPopupResultType.ConnectToFacebook, 'facebook'],
  [SettingsPopupResultType.ConnectToWeavepass, 'weavepass'],
  [SettingsPopupResultType.ConnectToApple, 'apple'],
  [SettingsPopupResultType.ConnectToGoogle, 'google'],
] as const;

export class SettingsPopup extends ui(PopupV3Layout<SettingsPopupResult>, settingsPopup, {
  soundsSwitched: 'soundBtn',
  fullScreenSwitched: 'fullScreenBtn',
  freeUpStorageInfoClicked: 'freeUpStorageInfoBtn',
  copyUserIdClicked: 'copyUserIdBtn',
  onDeleteAccount: 'deleteAccountBtn',
  logoutClicked: 'logoutBtn',
}) {
  readonly notificationsSwitched = new Signal<[isOn: boolean]>();
  override readonly navigationSettings = new NavigationSettings(true);
  private playerId = 0;

  get showTitle() {
    return this.nodes.title.visible;
  }

  set showTitle(isShown: boolean) {
    this.nodes.title.visible = isShown;
  }

  get userId() {
    return this.playerId;
  }

  set userId(userId: number) {
    this.playerId = userId;
    this.nodes.userIdText.text = `${userId}`;
  }

  override initializeComponents() {
    const { nodes } = this;
    this.showTitle = false;
    nodes.notificationsBtn.clicked.add(() => this.notificationsSwitched.emit(nodes.notificationsBtn.checked), this);
    nodes.closeBtn.clicked.add(this.dismiss, this);
    nodes.doneBtn.clicked.add(this.dismiss, this);
    for (const [type, name] of connectButtons) nodes[`${name}Btn`].clicked.add(() => this.closeWith(type), this);
  }

  configure(configuration: SettingsPopupConfiguration) {
    const { nodes } = this;
    const { accountNames, connections } = configuration;
    nodes.fullScreenItem.visible = configuration.isFullScreenEnabled;
    nodes.notificationsItem.visible = configuration.isNotificationsEnabled;
    nodes.storageItem.visible = configuration.isFreeUpStorageEnabled;
    nodes.deleteAccountItem.visible = configuration.isDeleteAccountEnabled;
    nodes.logoutItem.visible = accountNames.length > 0;
    nodes.connectionsItem.visible = connections.length > 0;
    for (const [type, name] of connectButtons) nodes[`${name}Item`].visible = connections.includes(type);

    const guest = connections.length ? 'Guest. Connect an account to keep your coins:' : 'You are playing as a guest.';
    nodes.accountText.text = accountNames.length ? `Signed in with ${accountNames.join(', ')}.` : guest;
  }

  showConnectBonus(coins: number) {
    this.nodes.accountText.text = `Connect Weavepass and get ${TypeExtensions.toCommaSeparatedString(coins)} coins:`;
  }

  showPersonalAdsOption(isOn: boolean) {
    this.nodes.personalAdsBtn.checked = isOn;
    this.nodes.personalAdsItem.visible = true;
  }

  hidePersonalAdsOption() {
    this.nodes.personalAdsItem.visible = false;
  }

  /** The switches count however it is closed, by the back key too. */
  override dismiss() {
    this.closeWith(SettingsPopupResultType.Close);
  }

  protected override onDisposing() {
    this.notificationsSwitched.clear();
  }

  private closeWith(type: SettingsPopupResultType) {
    const { notificationsBtn, personalAdsBtn } = this.nodes;
    this.close(new SettingsPopupResult(type, notificationsBtn.checked, false, personalAdsBtn.checked));
  }
}
