import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PopupFactoryBase } from '../PopupFactoryBase';
import { AboutPopup } from './AboutPopup';
import { CustomerSupportPopup } from './CustomerSupportPopup';
import { GenericPopup } from './GenericPopup';
import { LogoutPopupResult } from './popupResults';
import { WelcomePopup } from './WelcomePopup';

/** A generic popup whose scene is still loading. It can be filled already. */
export interface LoadingGenericPopup extends Promise<GenericPopup> {
  withTitle(title: string): LoadingGenericPopup;
  withText(lines: readonly string[]): LoadingGenericPopup;
  withButtons(labels: readonly string[]): LoadingGenericPopup;
}

/** Builds the popups of the system. The caller shows one and disposes it; its result is true at the first button. */
export class ScreenFactory extends PopupFactoryBase {
  /** `using popup = await screens.getGenericPopup().withTitle('Error').withText([line]).withButtons(['Ok'])` */
  getGenericPopup(token?: CancellationToken): LoadingGenericPopup {
    return fillable(this.controls.createAndInitializeAsync(GenericPopup<boolean>, { token }));
  }

  /** Loads the popups' art at the start, so that the player can still be told when the connection is gone. */
  async preloadAsync() {
    (await this.getGenericPopup()).dispose();
  }

  // Connection and session.
  somethingWentWrongPopup(token?: CancellationToken) {
    return this.tell(token, 'SOMETHING WENT WRONG', ['Please try again later.']);
  }

  noInternetConnectionPopup(offersRetry = false, token?: CancellationToken) {
    const lines = ['Please check your internet connection', 'and try again.'];
    return this.tell(token, 'No connection', lines, offersRetry ? ['Try again', 'Cancel'] : ['OK']);
  }

  /** The player comes back to the lobby. What was under way in a machine waits there. */
  sessionExpiredPopup(token?: CancellationToken, machineName?: string) {
    const way = machineName ? `Your game in ${machineName} waits for you.` : 'Reconnect to go on playing.';
    return this.tell(token, 'Session expired', ['You have been away for a while.', way], ['Reconnect']);
  }

  playingAroundPopup(token?: CancellationToken) {
    return this.tell(token, 'Playing elsewhere?', ['Your account is in use on another device or tab.'], ['Play here']);
  }

  accountRestoredOnAnotherDevicePopup(token?: CancellationToken) {
    return this.tell(token, 'Account moved', [
      'Your account has been restored on another device.',
      'The game will start anew here.',
    ]);
  }

  restartApplicationPopup(token?: CancellationToken) {
    return this.tell(
      token,
      'Restart needed',
      ['Something went wrong, and the game has to restart.', 'Your coins are safe.'],
      ['Restart'],
    );
  }

  /** `accountNames` are the accounts through which the player can come back. */
  async logoutPopup(token?: CancellationToken, accountNames: readonly string[] = []) {
    const way = accountNames.length ? [`Sign in with ${accountNames.join(' or ')} to come back to this game.`] : [];
    const lines = ['Do you really want to log out?', ...way];
    const popup = await this.tell(token, 'Log out', lines, ['Log out', 'Cancel']);
    return popup.withResults(LogoutPopupResult.Logout, LogoutPopupResult.Cancel);
  }

  // Versions and downloads.
  updateIsRequiredPopup(token?: CancellationToken) {
    const lines = [
      'Your application version is no longer supported and',
      "must update. Don't worry about your balance and xp",
      'as they will be translated to the updated version.',
    ];
    return this.tell(token, 'Version support', lines, ['Update']);
  }

  updateToPlay(token?: CancellationToken) {
    return this.tell(token, 'Update to play', ['This machine needs a newer version of the game.'], ['Update', 'Later']);
  }

  machineHardUpdatePopup(machineName: string, token?: CancellationToken) {
    return this.tell(
      token,
      'Update to play',
      [`${machineName} has been improved`, 'and needs an update.'],
      ['Update', 'Later'],
    );
  }

  downloadOnMeteredConnection(token?: CancellationToken) {
    return this.tell(
      token,
      'Download now?',
      ['You are not on Wi-Fi.', 'The download will use your mobile data.'],
      ['Download', 'Later'],
    );
  }

  machineDownloadingPopup(token?: CancellationToken) {
    return this.tell(token, "It's on the way", ['This machine is still downloading.', 'It will be ready in a moment.']);
  }

  assetsOnTheWayPopup(offersToWait = false, token?: CancellationToken) {
    const lines = ['This feature is still downloading.', 'It will be ready in a moment.'];
    return this.tell(token, "It's on the way", lines, offersToWait ? ['Wait', 'Later'] : ['OK']);
  }

  machineManagementInfoPopup(token?: CancellationToken) {
    return this.tell(token, 'Free up storage', [
      'Machines that you have not played for a while',
      'are removed, and download again when you open them.',
    ]);
  }

  // Purchases.
  purchaseFailedPopup(token?: CancellationToken) {
    return this.tell(token, 'Purchase failed', ['The purchase could not be completed.', 'Please try again later.']);
  }

  purchaseInProgressPopup(token?: CancellationToken) {
    return this.tell(token, 'Purchase in progress', [
      'Your purchase has yet to be confirmed.',
      'You will get your goods as soon as it is.',
    ]);
  }

  purchaseRestoredPopup(token?: CancellationToken) {
    return this.tell(token, 'Purchase restored', [
      'An earlier purchase has been completed,',
      'and its goods are yours now.',
    ]);
  }

  ppUpgradedPopup(token?: CancellationToken) {
    return this.tell(token, 'Back soon', ['This offer is being upgraded.', 'Please try again later.']);
  }

  customerSupportPopup(): Promise<CustomerSupportPopup> {
    return this.getUiControlWithOverlayAsync(CustomerSupportPopup);
  }

  // Lobby and machines.
  welcomePopup(token?: CancellationToken): Promise<WelcomePopup> {
    return this.controls.createAndInitializeAsync(WelcomePopup, { token });
  }

  aboutPopup(token?: CancellationToken): Promise<AboutPopup> {
    return this.controls.createAndInitializeAsync(AboutPopup, { token });
  }

  clipboardSuccessPopup(token?: CancellationToken) {
    return this.tell(token, 'Copied', ['Your player ID is on the clipboard.']);
  }

  bonusRecoveryPopup(token?: CancellationToken) {
    return this.tell(
      token,
      'Bonus waiting',
      ['You left in the middle of a bonus.', 'Do you want to go on with it?'],
      ['Continue', 'Not now'],
    );
  }

  machineCheatsUnAvailablePopup(token?: CancellationToken) {
    return this.tell(token, 'Slot cheats not available!', [
      'For the moment cheat service cant respond properly.',
      "Please, check response manually on service 'scf-service'",
      'and check if you have added your user to cheaters list (segment id = 999)',
    ]);
  }

  private tell(
    token: CancellationToken | undefined,
    title: string,
    lines: string[],
    buttons = ['OK'],
  ): Promise<GenericPopup> {
    return this.getGenericPopup(token).withTitle(title).withText(lines).withButtons(buttons);
  }
}
export { ScreenFactory as IScreenFactory };

const fillable = (loading: Promise<GenericPopup>): LoadingGenericPopup =>
  Object.assign(loading, {
    withTitle: (title: string) => fillable(loading.then((popup) => popup.withTitle(title))),
    withText: (lines: readonly string[]) => fillable(loading.then((popup) => popup.withText(lines))),
    withButtons: (labels: readonly string[]) => fillable(loading.then((popup) => popup.withButtons(labels))),
  });
