import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { LoyalRatingResult, RateUsPopupResult } from '../rateUsResults';
import { lowRatingPopup, newRatingPopup, storeRatingPopup } from './RateUs.scene';

const leastHighRating = 4;

export class RateUsNewPopup extends ui(PopupV3Layout<LoyalRatingResult>, newRatingPopup) {
  override defaultResult = LoyalRatingResult.Closed;
  private rating = 0;

  override initializeComponents() {
    const { stars, submitBtn, closeBtn } = this.nodes;
    stars.forEach((star, index) => star.clicked.add(() => this.setRating(index + 1), this));
    submitBtn.clicked.add(
      () => this.close(this.rating >= leastHighRating ? LoyalRatingResult.High : LoyalRatingResult.Low),
      this,
    );
    closeBtn.clicked.add(this.dismiss, this);
  }

  private setRating(rating: number) {
    this.rating = rating;
    this.nodes.starStates.forEach((star, index) => star.postStateMachineEvent(index < rating ? 'Lit' : 'Dark'));
    this.submitBtn_Up();
  }
}

export class RateUsFeedbackLowRatePopup extends ui(PopupV3Layout, lowRatingPopup) {
  override initializeComponents() {
    this.nodes.okBtn.clicked.add(this.dismiss, this);
  }
}

export class AppStoreRateUsPopup extends ui(PopupV3Layout<RateUsPopupResult>, storeRatingPopup) {
  override defaultResult = RateUsPopupResult.Later;

  override initializeComponents() {
    this.nodes.rateBtn.clicked.add(() => this.close(RateUsPopupResult.Rate), this);
    this.nodes.laterBtn.clicked.add(this.dismiss, this);
  }
}

export class RateUsNewPopupController extends popup({ view: RateUsNewPopup }) {}
export class RateUsFeedbackLowRatePopupController extends popup({ view: RateUsFeedbackLowRatePopup }) {}
export class AppStoreRateUsPopupController extends popup({ view: AppStoreRateUsPopup }) {}
