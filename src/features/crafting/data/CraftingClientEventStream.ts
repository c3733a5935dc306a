import { inject } from '#core/di/inject';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';

/** Reports what the player presses in crafting, and whether it worked. */
export class CraftingClientEventStream {
  private readonly eventStream = inject(IEventStream);

  reportEnterFromLobby(success: boolean) {
    this.report('enter_from_lobby', success);
  }

  reportCraftButtonClick(success: boolean) {
    this.report('craft', success);
  }

  reportCraftRecommendedButtonClick(success: boolean) {
    this.report('craft_recommended', success);
  }

  reportPickUpAndPrepButtonClick(success: boolean) {
    this.report('pick_up_and_prep', success);
  }

  reportPickUpAndPrepRecommendedButtonClick(success: boolean) {
    this.report('pick_up_and_prep_recommended', success);
  }

  reportCraftReadyPopupGoToTrucksClick(success: boolean) {
    this.report('ready_popup_go_to_trucks', success);
  }

  reportCraftIconClickImpression(dishIsSpecial: boolean, success: boolean) {
    this.report('craft_icon', success, dishIsSpecial);
  }

  reportZudediRecommendsIconClick() {
    this.report('recommendation');
  }

  reportPantrySelectCheckoutClick(success: boolean) {
    this.report('pantry_checkout', success);
  }

  reportSidePanelGoToTrucksClick() {
    this.report('side_panel_go_to_trucks');
  }

  reportWidgetSidePanelBoxClick() {
    this.report('widget_box');
  }

  private report(action: string, success = true, dishIsSpecial?: boolean) {
    this.eventStream.write(EventStreamEventFactory.craftingAction(action, success, dishIsSpecial));
  }
}
export { CraftingClientEventStream as ICraftingClientEventStream };
