import {
  type NodeContracts,
  box,
  button,
  column,
  picture,
  row,
  scene,
  series,
  sprite,
  states,
  text,
} from '#engine/scene/contract';
import { amount, bare, thing, turningRays } from '#engine/scene/pieces';
import { benefitIconsContainer } from '../../common/benefits/BenefitIcons.scene';

const folder = 'Popups/PersonalOffer';

/** What every option shows. The layouts' art names the button and its states differently. */
const option = (name: string, statesName: string, width: number, fontSize: number) => ({
  coins: amount(
    'coin',
    'coinsText',
    text('1,500,000', { size: [5.2 * fontSize, 1.25 * fontSize], fontSize, color: 'gold' }),
  ),
  switch: states(['Hide', 'Show'], {
    beforeDiscountText: text('750,000', { size: [130, 24], fontSize: 20, pin: 'center' }),
    crossLine: picture('flat', { size: [104, 2], tint: 'stop', pin: 'center' }),
  }).with({ size: [130, 24] }),
  benefitsHolder: bare(width, 70).with({ id: 'benefits_placeholder' }),
  buttonStates: states(['UsualBuyCoins', 'BoostedBuyCoins'], {
    boostGlow: picture('glow', { size: [240, 100], tint: 'gold', pin: 'center', shownIn: ['BoostedBuyCoins'] }),
    buyBtn: button()
      .with({ id: name, tint: 'go', label: '', size: [180, 56], pin: 'center' })
      .containing({ priceText: text('$4.99', { size: [150, 34], fontSize: 28, color: 'text' }) }),
    boostModeHolder: bare(44, 44, { pin: 'right' }),
  }).with({ id: `buttonStatesContainer${statesName}`, size: [180, 56] }),
});
const art = (side: number) =>
  box(
    { size: [side, side] },
    { rays: turningRays(2 * side), background: bare(side, side, { pin: 'center', motion: 'float' }) },
  );
const foot = {
  timer: amount('alarm clock', 'timerText', text('00:00:00', { size: [90, 26], fontSize: 20 })),
  disclaimer: states(['Off', 'On'], { disclaimerText: text('Small print', { size: [420, 18], fontSize: 14 }) }).with({
    size: [420, 18],
  }),
};

const singleOffer = <const N extends NodeContracts>(
  file: string,
  title: string,
  buyBtn: string,
  statesName: string,
  more: N,
) =>
  scene({
    path: `${folder}/scenePersonalOffer${file}Lt.object`,
    root: 'popup',
    title,
    nodes: {
      column: column({ gap: 6 }, { art: art(130), ...option(buyBtn, statesName, 432, 40), ...foot }),
      ...more,
      closeBtn: button(),
    },
  });

const corner = { size: [110, 110], pin: 'topLeft', at: [24, 56] } as const;
const gift = (of: string, shownIn: string[]) => thing(of, 64, { pin: 'top', shownIn });
const giftText = (state: string) => text('3', { size: [100, 22], pin: 'bottom', color: 'gold', shownIn: [state] });
const starStates = ['1Stars', '2Stars', '3Stars', '4Stars', '5Stars'] as const;

export const basicOffer = singleOffer('Basic', 'Just for You', 'buyCoinsButton', '', {
  chestContainer: states(['Hide', 'Show'], {
    rewardStates: states(
      ['Bare', 'Chest', 'ExtraPicks', 'SkipMissionCard', 'TreatPet', 'BarToChest', 'ChestToTicket'],
      {
        chest: box(
          { size: [110, 92], pin: 'top', shownIn: ['Chest', 'BarToChest', 'ChestToTicket'] },
          {
            chestType: states(['Chest3', 'Chest1', 'Chest2'], {
              chestPicture: thing('treasure chest: CARDS', 64),
            }).with({
              size: [64, 64],
              pin: 'top',
            }),
            stars: states(
              starStates,
              Object.fromEntries(
                starStates.map((state, index) => [
                  `row of ${state}`,
                  row(
                    { gap: 0, pin: 'center', shownIn: [state] },
                    Object.fromEntries(
                      starStates.slice(0, index + 1).map((star) => [`star of ${star}`, thing('star', 18)]),
                    ),
                  ),
                ]),
              ) as {},
            ).with({ size: [110, 20], pin: 'bottom' }),
          },
        ),
        picks: gift('pick', ['ExtraPicks']),
        picksText: giftText('ExtraPicks'),
        card: gift('next track button', ['SkipMissionCard']),
        amountText: giftText('SkipMissionCard'),
        treat: gift('bone', ['TreatPet']),
        ticket: thing('credit card', 34, { pin: 'topRight', shownIn: ['ChestToTicket'] }),
        bar: thing('scroll', 34, { pin: 'topRight', shownIn: ['BarToChest'] }),
      },
    ).with({ size: [110, 92] }),
  }).with(corner),
});
export const bigPictureOffer = singleOffer('BigPicture', 'Big Deal', 'buyCoinsButtonBigPicture', 'PO', {
  machine_features_holder: bare(110, 110, corner),
});
const bonusLine = (words: string, state: string) =>
  text(words, { size: [130, 60], lines: 3, fontSize: 16, color: 'gold', pin: 'center', shownIn: [state] });
export const bundlesOffer = singleOffer('Bundles', 'Bundle Deal', 'buyCoinsButtonBundles', 'Bundles', {
  bonusTipe: states(['Default', 'Coupon', 'DoubleXp', 'TripleXp', 'QuadXp', 'MegaXpFriends'], {
    couponText: bonusLine('{0}% more coins\nfor {1} h', 'Coupon'),
    doubleXpText: bonusLine('Double XP\nfor {0} h', 'DoubleXp'),
    tripleXpText: bonusLine('Triple XP\nfor {0} h', 'TripleXp'),
    quadXpText: bonusLine('Quad XP\nfor {0} h', 'QuadXp'),
    megaXpFriendsText: bonusLine('x{0} XP with friends\nfor {1} h', 'MegaXpFriends'),
  }).with({ ...corner, size: [130, 110] }),
});
export const newLookOffer = singleOffer('NewLook', 'Special Deal', 'buyCoinsButtonNewLook', 'NewLook', {});
export const promotionWheelOffer = singleOffer('PromotionWheel', 'Wheel Deal', 'buyCoinsButtonWheel', 'Wheel', {
  wheel: thing('ferris wheel', 110, corner),
});
export const rollingOffer = singleOffer('Rolling', 'Next Deal', 'buyCoinsButtonRolling', 'Rolling', {
  stepText: text('Step {0} of 3', { size: [120, 26], pin: 'topLeft', at: [24, 56], color: 'gold' }),
});

export const optionsOffer = scene({
  path: `${folder}/scenePersonalOffer{4}Options.object`,
  root: 'popup',
  args: [2, 3],
  title: 'Pick Your Deal',
  nodes: {
    column: column(
      { gap: 8 },
      {
        art: art(100),
        options: box(
          { size: [780, 270] },
          { contentHolder: series('contentHolder{0}', 4, bare(192, 270, { at: [0, 0] }), 1) },
        ),
        ...foot,
      },
    ),
    closeBtn: button(),
  },
});
export const optionItem = scene({
  path: `${folder}/PO{3}_benefits.object`,
  max: 4,
  size: [192, 270],
  nodes: {
    card: column(
      { look: 'tile', size: [192, 270], gap: 6, padding: 4 },
      { boosters: bare(180, 54).with({ id: 'boostersHolder' }), ...option('buyCoinsButtonPO', 'PO', 180, 24) },
    ),
    prize: sprite({ of: 'money bag' }, { size: [54, 54], pin: 'top', at: [0, 8] }),
    spins: bare(54, 54, { at: [0, 0] }),
  },
});

const booster = (name: string, of: string) =>
  scene({
    path: `${folder}/${name}Booster.object`,
    max: 4,
    size: [56, 56],
    nodes: {
      tile: picture('tile', { size: [56, 56], pin: 'center', overlaps: true }),
      picture: thing(of, 38, { pin: 'top' }),
      amountTxt: text('1', { size: [50, 18], fontSize: 15, pin: 'bottom' }),
    },
  });
export const megaBombBooster = booster('MegaBomb', 'firecracker');
export const timerFreezeBooster = booster('TimerFreeze', 'snowflake');
export const doubleTheBombsBooster = booster('DoubleTheBombs', 'collision');

export const benefitsIconsNewLook = {
  ...benefitIconsContainer,
  path: 'BenefitIcons/BenefitIcons/benefitsIcons{PONewLook}.object',
};
export const benefitsIconsBundles = {
  ...benefitIconsContainer,
  path: 'BenefitIcons/BenefitIcons/benefitsIconsBundles.object',
  max: 4,
};
