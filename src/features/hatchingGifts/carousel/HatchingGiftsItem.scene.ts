import { carouselItemScene } from '../../common/bottomPanel/CarouselItem.scene';

export const hatchingGiftsItem = carouselItemScene(
  'BottomPanelCarousel/HatchingGifts/gifts.object',
  'hatching chick',
  'Hatching gifts',
  {},
  'Look',
);
