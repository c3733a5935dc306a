import { inject } from '#core/di/inject';
import {
  INewStoreDynamicResourceProvider,
  NewStoreAssetsName as Name,
} from '../../common/store/INewStoreDynamicResourceProvider';
import { placeImage } from '../../common/store/placeImage';
import { NewStorePaymentType } from '../storeRecords';
import type { NewStoreItemUiControl } from './NewStoreItemUiControl';

/** Dresses an item with the store's art. An item keeps its own look where an image is missing. */
export class NewStoreOptionAppearanceUpdater {
  private readonly resources = inject(INewStoreDynamicResourceProvider);

  async setUpperBackgroundImageAsync(item: NewStoreItemUiControl) {
    const image = await this.getImageAsync(Name.NewStoreCommonArtGroup, Name.StoreItemUpper);
    if (placeImage(item.nodes.upperBackGroundHolder, image)) item.storeItemUpperStates_Custom();
  }

  async updateMoreBtnUpAsync(item: NewStoreItemUiControl, paymentType: NewStorePaymentType) {
    const image = await this.getMoreBtnUpImageAsync();
    if (paymentType === NewStorePaymentType.Coins) {
      if (placeImage(item.nodes.moreButtonUpHolder, image)) item.arrowBtnmoreBtnStates_Custom();
    } else if (placeImage(item.nodes.personalMoreButtonUpHolder, image)) {
      item.arrowBtnPersonalmoreBtnStates_Custom();
    }
  }

  async updateCloseBtnUpAsync(item: NewStoreItemUiControl, paymentType: NewStorePaymentType) {
    const image = await this.getCloseBtnUpImageAsync();
    if (paymentType === NewStorePaymentType.Coins) {
      if (placeImage(item.nodes.closeBtnHolder, image)) item.closeBtncloseBtnStates_Custom();
    } else if (placeImage(item.nodes.personalCloseBtnHolder, image)) {
      item.closeBtnPersonalcloseBtnStates_Custom();
    }
  }

  async setLowerBackgroundAsync(item: NewStoreItemUiControl) {
    placeImage(item.nodes.lowerHolder, await this.getLowerBackgroundAsync());
  }

  async setTopStickImageAsync(item: NewStoreItemUiControl) {
    placeImage(item.nodes.usualTopStickHolder, await this.getTopStickImageAsync());
  }

  async setMoreBenefitsImageAsync(item: NewStoreItemUiControl) {
    placeImage(item.nodes.moreBenefitsHolder, await this.getMoreBenefitsImageAsync());
  }

  getCloseBtnUpImageAsync() {
    return this.getImageAsync(Name.NewStoreCommonArtGroup, Name.CloseBtnUp);
  }

  getMoreBtnUpImageAsync() {
    return this.getImageAsync(Name.NewStoreArtGroup, Name.MoreBtnUp);
  }

  getMoreBenefitsImageAsync() {
    return this.getImageAsync(Name.NewStoreArtGroup, Name.MoreBenefits);
  }

  getLowerBackgroundAsync() {
    return this.getImageAsync(Name.NewStoreArtGroup, Name.StoreItemLower);
  }

  getTopStickImageAsync() {
    return this.getImageAsync(Name.NewStoreArtGroup, Name.TopStick);
  }

  /** Fills the patterns of the group and of the image with the tier's name. */
  getImageAsync(group: Name, image: Name, tier = '') {
    return this.resources.getImageAsync(Name.NewStoreArt, group.replace('{0}', tier), image.replace('{0}', tier));
  }
}
