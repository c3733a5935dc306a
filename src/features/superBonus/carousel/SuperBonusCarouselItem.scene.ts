import { carouselItemScene } from '../../common/bottomPanel/CarouselItem.scene';

export const superBonusItem = carouselItemScene(
  'BottomPanelCarousel/SuperBonus/superBonus.object',
  'ferris wheel',
  'Super Bonus',
  {},
  'Play',
);
