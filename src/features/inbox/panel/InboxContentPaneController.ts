import { Signal } from '#core/signals/Signal';
import type { InboxTab } from '#framework/enums/InboxTab';
import { InboxTabsPopupController } from '../popup/InboxTabsPopupController';
import type { InboxTabContentPane } from '../tabs/UserCenterInboxTabController';

/** The lists of the inbox below a tab panel. The friends can be searched by name. */
export class InboxContentPaneController extends InboxTabsPopupController implements InboxTabContentPane {
  readonly gameFriendsSearchEditTextChanged = new Signal<[text: string]>();
  readonly tabShown = new Signal<[tab: InboxTab]>();
  private isCleaning = false;

  cleanGameFriendsSearchEditText() {
    this.isCleaning = true;
    this.view.nodes.friendsSearchInput.editableText.text = '';
    this.isCleaning = false;
  }

  listContainerGiftsStates_WithSearch() {
    this.view.listContainerGiftsStates_WithSearch();
  }

  override showTab(tab: InboxTab) {
    super.showTab(tab);
    this.tabShown.emit(tab);
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    const { editableText } = this.view.nodes.friendsSearchInput;
    const tell = () => !this.isCleaning && this.gameFriendsSearchEditTextChanged.emit(editableText.text);
    editableText.textChanged.add(tell, this);
  }
}
