import { FeatureType } from '#framework/enums/FeatureType';
import { QlmStatusType } from '#framework/enums/QlmStatusType';
import { routes } from '#standin/answers';
import { playable } from '#standin/features';
import type { Player } from '#standin/Player';
import type { Asked } from '#standin/Router';
import {
  doubleStatusPoints,
  loyalty,
  loyaltyStatusOf,
  pointsBoostOf,
  purchaseRates,
  statusThresholds,
} from '../common/loyalty/loyalty.standin';

const playerOf = ({ server }: Asked, id: unknown) => server.accounts.find(Number(id));
const bodyOf = ({ json }: Asked) => (json ?? {}) as Record<string, unknown>;

const exchange = { rates: purchaseRates, bonusMultiplier: 1 };
const exchangeRate = { statusPoints: exchange, rewardCredits: exchange, expiration: 0, currency: 'USD' };

function promotionsOf(player: Player) {
  const { data, endsAt } = pointsBoostOf(player) ?? {};
  return data ? [{ type: 'SP_MULTIPLIER', startTime: 0, endTime: endsAt, statusPointsMultiplier: data }] : [];
}

const picture = (of: string) => `<img src="/assets/Loyalty/${of}.png" alt="">`;
const pictures = ['sports-medal', 'military-medal', 'glowing-star', 'shield', 'gem-stone', 'crown', 'trophy'];

function pageOf(player: Player) {
  const { points } = player.state(loyalty);
  const reached = loyaltyStatusOf(player) - QlmStatusType.Bronze;
  const names = statusThresholds.map((_least, index) =>
    QlmStatusType[QlmStatusType.Bronze + index]!.replace(/\B[A-Z]/g, ' $&'),
  );
  const next = statusThresholds[reached + 1];
  const way = next
    ? `<progress max="${next}" value="${points}"></progress>
      <p>${points.toLocaleString('en')} of ${next.toLocaleString('en')} points to ${names[reached + 1]}</p>
      <p class="hint">New levels and purchases bring points. The higher your status, the bigger your Super Bonus.</p>`
    : `<p>You have ${points.toLocaleString('en')} status points, and the highest status.</p>`;
  const steps = statusThresholds.map(
    (least, index) =>
      `<li class="${index <= reached ? 'reached' : ''}">${picture(pictures[index]!)}<b>${names[index]}</b>${least.toLocaleString('en')}</li>`,
  );
  return `<!doctype html><meta charset="utf-8"><title>Gildmark</title><style>
    @font-face { font-family: game; src: url(/assets/page-font.woff2) }
    body { margin: 0 }
    main { height: 100vh; box-sizing: border-box; display: grid; place-content: center; gap: 2.5vh; text-align: center;
      font: 2.3vw game, sans-serif; color: #fff; background: linear-gradient(#5b2bb0, #2a1268); border: 4px solid #ffb52e; border-radius: 20px }
    h1 { margin: 0; font-size: 5.5vw; line-height: 1; font-weight: 400; color: #ffc94a } p { margin: 0 } b { display: block; font-weight: 400 } .hint { font-size: 1.9vw; color: #c9bcf0 }
    h1 img { display: block; height: 20vh; margin: 0 auto 1vh }
    progress { justify-self: center; width: 56vw; height: 3vh; appearance: none; border: 0 }
    progress::-webkit-progress-bar { background: #1c0f45; border-radius: 2vh }
    progress::-webkit-progress-value { background: #ffb52e; border-radius: 2vh }
    ol { display: flex; gap: 1vw; margin: 0; padding: 0; list-style: none; font-size: 1.7vw }
    li { width: 11vw; padding: 1.5vh 0; border-radius: 12px; background: #1c0f45; color: #a99bd6 }
    li img { height: 8vh; filter: grayscale(1) brightness(0.7) opacity(0.55) } .reached img { filter: none }
    .reached { background: linear-gradient(#ffd964, #f29a16); color: #3a1c00 }
    button { justify-self: center; min-height: 44px; padding: 0 4vw; font: inherit; color: #fff; background: #35a824; border: 0; border-radius: 12px }
    </style><main><h1>${picture(pictures[reached]!)}${names[reached]} status</h1>${way}<ol>${steps.join('')}</ol>
    <button onclick="parent.postMessage('popupdata?GildmarkPopupEvent.close', '*')">Back to the game</button></main>`;
}

export default [
  routes({
    'POST /gildmark/widgetData': (asked) => {
      const player = playerOf(asked, bodyOf(asked)['userId']);
      if (!player) return { resultCode: 1 };
      const status = QlmStatusType[loyaltyStatusOf(player)];
      return {
        resultCode: 0,
        status,
        exchangeRate,
        timestamp: player.now,
        promotions: promotionsOf(player),
        isWelcomeDue: player.state(loyalty).isWelcomeDue,
      };
    },
    'POST /gildmark/instrument': (asked) => {
      const { appUserId, actionname } = bodyOf(asked);
      const player = playerOf(asked, appUserId);
      if (player && actionname === 'welcomeShown') player.state(loyalty).isWelcomeDue = false;
      return {};
    },
    'GET /gildmark/popup': (asked) => {
      const player = playerOf(asked, asked.fields['userId']);
      const headers = { 'content-type': 'text/html; charset=utf-8' };
      return player ? new Response(pageOf(player), { headers }) : new Response(null, { status: 404 });
    },
  }),
  playable({
    name: 'Loyalty status',
    level: 20,
    where: '"Rewards" in the top panel of the lobby',
    way: ['QlmWelcomePopup.laterBtn', 'TopPanel.brindlexRewardsBtn'],
    switches: [FeatureType.QLM, FeatureType.QlmRebranding],
    show(player) {
      player.switchFeature(FeatureType.MultiplyStatusPointsPromotion);
      doubleStatusPoints(player);
      // The smallest package of coins brings four points now.
      Object.assign(player.state(loyalty), { points: statusThresholds[2]! - 4, isWelcomeDue: true });
    },
  }),
];
