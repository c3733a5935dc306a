import { describe, expect, it, vi } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ExternalApi } from '#core/host/ExternalApi';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import type { Game } from '#engine/scene/Game';
import { TailoredAdsConsentStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';
import { CredentialType } from '#framework/enums/CredentialType';
import { UserSettings } from '#framework/services/settings/UserSettings';
import { startedClient, startingClient } from '#test/headlessClient';
import { IAccountSignIn } from '../../login/AuthenticationUserContext';
import { WeavepassBonusAmountProvider } from '../../services/WeavepassBonusAmountProvider';
import { ReloginEvent } from '../../stages/stageEvents';
import { GenericPopup } from '../../ui/popups/system/GenericPopup';
import { INavigationStackService } from '../../ui/screen/INavigationStackService';
import { clientWithTopPanel, type PanelOptions, providing } from '../testing';
import { TopPanelUiControl } from '../TopPanelUiControl';
import { IPersonalAdsController } from './IPersonalAdsController';
import { SettingsPopup } from './SettingsPopup';

async function openSettings(options?: PanelOptions, credentialTypes = ['Standalone']) {
  const client = await clientWithTopPanel(options);
  client.session.sessionInfo!.activeCredentialTypes = credentialTypes;
  const relogins = client.hear(ReloginEvent);
  await client.press(client.view.nodes.optionsBtn);
  const popup = await client.see(SettingsPopup);
  await client.wait(500);
  const closed = () => client.until(() => popup.isDisposed);
  return { ...client, popup, nodes: popup.nodes, relogins, closed };
}

describe('the settings', () => {
  it('silences the game, also from the next start on', async () => {
    const storage = new MemoryStorage();
    const volumeOf = ({ audioDevice }: Game) => audioDevice.masteringVoice.effectiveVolume;
    const { game, see, press, wait } = await startedClient({ storage });
    await press((await see(TopPanelUiControl)).nodes.optionsBtn);
    expect(volumeOf(game)).toBe(1);
    await press((await see(SettingsPopup)).nodes.soundBtn);
    await wait(100);
    expect(volumeOf(game)).toBe(0);
    expect(volumeOf((await startingClient({ storage })).game)).toBe(0);
  });

  it('stores the sound at once, shows it so the next time, and signs nobody out', async () => {
    const { scope, nodes, view, press, see, closed, relogins, wait } = await openSettings();
    await press(nodes.soundBtn);
    await wait(50);
    expect(scope.resolve(UserSettings).soundsEnabled).toBe(false);
    await press(nodes.doneBtn);
    await closed();
    await press(view.nodes.optionsBtn);
    expect((await see(SettingsPopup)).nodes.soundBtn.checked).toBe(false);
    expect(relogins).toEqual([]);
  });

  it('offers notifications on phones only, and warns when they are switched off', async () => {
    expect((await openSettings()).nodes.notificationsItem.visible).toBe(false);
    using _phone = vi.spyOn(ExternalApi.prototype, 'isMobile').mockReturnValue(true);
    const { scope, nodes, press, see, wait, canPress } = await openSettings();
    await press(nodes.notificationsBtn);
    const warning = await see(GenericPopup);
    expect([warning.nodes.title.text, scope.resolve(UserSettings).notificationsEnabled]).toEqual([
      'NOTIFICATIONS ARE OFF',
      false,
    ]);
    await press(warning.nodes.okBtn);
    await press(nodes.notificationsBtn);
    await wait(500);
    expect([canPress(nodes.doneBtn), scope.resolve(UserSettings).notificationsEnabled]).toEqual([true, true]);
  });

  it.each([
    [true, 'Copied'],
    [false, 'SOMETHING WENT WRONG'],
  ])('copies the id and says whether that worked: %s', async (works, title) => {
    const { host, player, nodes, press, see } = await openSettings();
    const copy = vi.spyOn(host, 'copyToClipboard').mockReturnValue(works);
    await press(nodes.copyUserIdBtn);
    expect((await see(GenericPopup)).nodes.title.text).toBe(title);
    expect(copy.mock.calls).toEqual([[`${player.id}`]]);
  });

  it('says when the page for deleting the account does not open', async () => {
    const { host, popup, see } = await openSettings();
    vi.spyOn(host, 'openAddress').mockReturnValue(false);
    popup.onDeleteAccount.emit();
    expect((await see(GenericPopup)).nodes.title.text).toBe('SOMETHING WENT WRONG');
  });

  it('offers the accounts that can be connected and are not yet', async () => {
    const signIns = (builder: ContainerBuilder) => {
      for (const type of [CredentialType.Apple, CredentialType.Google]) {
        builder.registerInstance({ signInAsync: vi.fn() }).keyed(IAccountSignIn, type);
      }
    };
    const { nodes, press, canPress, closed, relogins } = await openSettings({ modules: [signIns] }, [
      'Pigeon',
      'Apple',
    ]);
    expect([nodes.facebookBtn, nodes.appleBtn, nodes.googleBtn].map(canPress)).toEqual([false, false, true]);
    expect(nodes.accountText.text).toBe('Signed in with Apple.');
    await press(nodes.googleBtn);
    await closed();
    expect(relogins).toEqual([new ReloginEvent(CredentialType.Google)]);
  });

  it.each([
    [500_000, 'Connect Weavepass and get 500,000 coins:'],
    [0, 'Guest. Connect an account to keep your coins:'],
  ])('tells of a bonus of %i for connecting', async (coins, words) => {
    const signIn = (builder: ContainerBuilder) =>
      builder.registerInstance({ signInAsync: vi.fn() }).keyed(IAccountSignIn, CredentialType.Weavepass);
    const bonus = providing(WeavepassBonusAmountProvider, { getAmountAsync: async () => coins });
    expect((await openSettings({ modules: [signIn, bonus] })).nodes.accountText.text).toBe(words);
  });

  it('logs out only when that is confirmed', async () => {
    const { scope, nodes, press, see, wait, relogins, closed } = await openSettings({}, ['Google']);
    await press(nodes.logoutBtn);
    await see(GenericPopup);
    await wait(500);
    scope.resolve(INavigationStackService).navigateBack();
    await press(nodes.logoutBtn);
    expect(relogins).toEqual([]);
    await press((await see(GenericPopup)).nodes.confirmBtn);
    await closed();
    expect(relogins).toEqual([new ReloginEvent(CredentialType.Standalone)]);
  });

  it.each([
    ['Accepted', true],
    ['Pondering', false],
    [undefined, undefined],
  ])('shows the consent to personal ads %s, and stores a change at the back key', async (status, isOn) => {
    const consent = status ? Object.assign(new TailoredAdsConsentStatus(), { status }) : undefined;
    const setConsentAsync = vi.fn(async () => {});
    const { scope, nodes, canPress, press, closed, wait } = await openSettings({
      modules: [providing(IPersonalAdsController, { getConsentStatusAsync: async () => consent, setConsentAsync })],
    });
    expect(canPress(nodes.personalAdsBtn) ? nodes.personalAdsBtn.checked : undefined).toBe(isOn);
    if (consent) await press(nodes.personalAdsBtn);
    await wait(50);
    scope.resolve(INavigationStackService).navigateBack();
    await closed();
    expect(setConsentAsync.mock.calls).toEqual(consent ? [[consent, !isOn]] : []);
  });
});
