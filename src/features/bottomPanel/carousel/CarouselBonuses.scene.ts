import { carouselItemScene } from '../../common/bottomPanel/CarouselItem.scene';

export const dailyBonusItem = carouselItemScene(
  'BottomPanelCarousel/DailyBonus/daily.object',
  'calendar',
  'Daily bonus',
);
// These lead to a game, where the prize is yet to be won.
export const ttbItem = carouselItemScene(
  'BottomPanelCarousel/TTB/ttb.object',
  'hourglass done',
  'Time travel',
  {},
  'Play',
);
export const awmItem = carouselItemScene(
  'BottomPanelCarousel/AWM/awm.object',
  'slot machine',
  'Always win',
  {},
  'Play',
);
export const boostWheelItem = carouselItemScene(
  'BottomPanelCarousel/BoostWheel/boost.object',
  'ferris wheel',
  'Goddess wheel',
  {},
  'Play',
);
