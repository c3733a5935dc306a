import { carouselItemScene } from '../../common/bottomPanel/CarouselItem.scene';

export const dailyBonusItem = carouselItemScene(
  'BottomPanelCarousel/DailyBonus/daily.object',
  'calendar',
  'Daily bonus',
);
export const ttbItem = carouselItemScene('BottomPanelCarousel/TTB/ttb.object', 'hourglass done', 'Time travel');
export const awmItem = carouselItemScene('BottomPanelCarousel/AWM/awm.object', 'slot machine', 'Always win');
export const boostWheelItem = carouselItemScene(
  'BottomPanelCarousel/BoostWheel/boost.object',
  'ferris wheel',
  'Goddess wheel',
);
