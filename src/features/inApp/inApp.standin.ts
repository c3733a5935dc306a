import { DAY } from '#core/dates';
import type { UserMessageData } from '#framework/api/inapp/InAppMessageDataDto';
import { inAppMessages } from '#framework/api/inapp/InAppsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { InAppEvents } from '#framework/enums/InAppEvents';
import { MessageAction } from '#framework/enums/MessageAction';
import { MessageType } from '#framework/enums/MessageType';
import { type Partly, playerState } from '#standin/answers';
import { intoMachine, onSpin, playable } from '#standin/features';
import type { Player } from '#standin/Player';

const { Login, OnClick } = InAppEvents;
const spins = playerState('inAppSpins', () => ({ count: 0 }));

const message = (id: number, picture: string, data: Partly<UserMessageData>, eventType = Login) => ({
  id,
  url: `/assets/InApps/${picture}.png`,
  eventType,
  priority: id % 100,
  data,
});
const banner = (group: number, title: string, action: MessageAction, actionData?: string) => ({
  type: MessageType.LobbyBanner,
  group,
  title,
  action,
  actionData,
});

const quiet = [
  message(101, 'money-bag', banner(0, 'A special offer', MessageAction.ClickToOpenGenericPaymentPage)),
  message(102, 'rocket', banner(1, 'Level up faster', MessageAction.PurchaseXpMultiplier, '2')),
  message(103, 'party-popper', banner(2, 'What is new?', MessageAction.OpenInAppOnClick, '106')),
  message(104, 'gem-stone', { type: MessageType.Widget, ctaText: 'Coins', action: MessageAction.OpenBuyCoins }),
  message(107, 'coin', {
    type: MessageType.InboxBanner,
    title: 'Top up your coins',
    action: MessageAction.OpenBuyCoins,
  }),
  message(
    106,
    'treasure-chest',
    { title: 'The big chest is back!', ctaText: 'Open it', action: MessageAction.ClickToOpenGenericPaymentPageUpsell },
    OnClick,
  ),
];
const popup = message(105, 'party-popper', {
  title: 'Happy hour in the store',
  ctaText: 'Get coins',
  showTimer: true,
  action: MessageAction.OpenBuyCoins,
});

/** Assigns the messages for a day, and tells a client that is running of those for the sign-in. */
function assign(player: Player, messages: readonly ReturnType<typeof message>[]) {
  const all = player.state(inAppMessages);
  const fresh = messages.map((one) => ({ ...one, expiration: player.now + DAY }));
  all.splice(0, all.length, ...all.filter((old) => !fresh.some(({ id }) => id === old.id)), ...fresh);
  player.push(
    'InApps.Received',
    fresh.filter(({ eventType }) => eventType === Login),
  );
}

export default [
  onSpin((player) => {
    if (++player.state(spins).count === 120) assign(player, quiet);
  }),
  playable({
    name: 'In-app messages',
    where:
      'A popup and the banners at the left of the lobby, one more in the inbox, and the gem beside the reels. The banners come with the 120th spin.',
    way: [
      'InAppPopupLayout.closeBtn',
      { press: 'FaceLiftGroup.bannerBtn', withText: 'What is new?' },
      'InAppPopupLayout.actionBtn',
      'GenericPaymentPage.closeBtn',
      'FaceLiftMain.bannerBtn',
      'GenericPaymentPage.buyBtn',
      'PurchaseSuccessfulPopup.collectBtn',
      ...intoMachine,
      { see: 'MarketingAndMonetizationWidget' },
    ],
    switches: [FeatureType.MarketingAndMonetization, FeatureType.FaceLiftBannerTitles],
    show: (player) => assign(player, [...quiet, popup]),
  }),
];
