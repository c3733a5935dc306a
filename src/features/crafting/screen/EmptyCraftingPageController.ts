import { GoToCraftingPageEvent } from '../craftingMessages';
import { CraftingPages } from '../data/craftingEnums';
import { craftingPage } from './CraftingPageControllerBase';
import { EmptyCraftingPageUiControl } from './CraftingScreenUiControl';

/** Leads back to the main page. */
export class EmptyCraftingPageController extends craftingPage({ view: EmptyCraftingPageUiControl }) {
  protected override onRun() {
    const { model, view, events } = this;
    view.closeClicked.add(() => this.closeButtonClicked.emit(), this);
    view.backClicked.add(
      () => events.sendMessage(new GoToCraftingPageEvent(CraftingPages.Main, model.page, model.craftItemKey)),
      this,
    );
  }
}
