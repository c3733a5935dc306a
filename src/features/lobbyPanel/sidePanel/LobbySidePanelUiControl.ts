import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { RemoveMode } from '#engine/nodes/nodeEnums';
import { SidePanelTabButtonUiControl } from '../../common/boost/SidePanelTabButtonUiControl';
import { ICustomerSupport } from '../../common/lobbyPanel/sidePanelGuests';
import { entryPitch, lobbySidePanel, menuMargin, tabPitch } from './LobbySidePanel.scene';

export { goldenRoomLevelOf } from '#app/lobby/screen/LobbyDock';
export { SidePanelTabButtonUiControl };

/** A column of tabs, and below it a button that folds out the menu. */
export class LobbySidePanelUiControl extends ui(LayoutElementUiControl, lobbySidePanel, {
  subscriptionSettingsClicked: 'cancelSubscriptionBtn',
  outsideAreaClicked: 'outsideBtn',
  openSettingsClicked: 'settingsBtn',
  openAboutClicked: 'aboutBtn',
  menuClicked: 'menuBtn',
}) {
  readonly tabPlaceholder = this.nodes.tabHolder;
  private readonly customerSupport = inject.optional(ICustomerSupport);
  private readonly scrollArea = new ScrollAreaNode(this.game);
  private readonly room = {
    width: this.tabPlaceholder.boundingRect.width,
    height: this.tabPlaceholder.boundingRect.height,
  };
  private readonly lastEntryTop = this.nodes.aboutBtn.transformModel.y;
  private tabs: readonly SidePanelTabButtonUiControl[] = [];

  override async onInitialize() {
    const { supportBtn, cancelSubscriptionBtn, tabArea } = this.nodes;
    cancelSubscriptionBtn.visible = false;
    supportBtn.visible = !!this.customerSupport;
    supportBtn.clicked.add(() => this.customerSupport?.openAsync(), this, 'Could not open the support');
    tabArea.setSingleChild(this.scrollArea, RemoveMode.Remove);
    this.scrollArea.addContent(this.tabPlaceholder);
    this.scrollArea.viewportSize = this.room;
    this.arrangeMenu();
  }

  showSubscriptionSettingsButton() {
    this.nodes.cancelSubscriptionBtn.visible = true;
    this.arrangeMenu();
  }

  /** The entries that the player has stand one above the other at the foot of the menu. */
  private arrangeMenu() {
    const { cancelSubscriptionBtn, supportBtn, settingsBtn, aboutBtn, menuBackground } = this.nodes;
    let top = this.lastEntryTop;
    for (const entry of [aboutBtn, settingsBtn, supportBtn, cancelSubscriptionBtn]) {
      if (!entry.visible) continue;
      entry.transformModel.y = top;
      top -= entryPitch;
    }
    const { x, y, width } = menuBackground.boundingRect;
    const menuTop = top + entryPitch - menuMargin;
    menuBackground.transformModel.y = menuTop;
    menuBackground.boundingRect = { x, y, width, height: this.lastEntryTop + entryPitch - menuTop };
  }

  setTabs(tabs: readonly SidePanelTabButtonUiControl[]) {
    this.tabPlaceholder.removeAllChildren(RemoveMode.Remove);
    this.tabs = tabs;
    for (const [index, { rootNode }] of tabs.entries()) {
      rootNode.transformModel.setPosition(0, 12 + index * tabPitch);
      this.tabPlaceholder.addChild(rootNode);
    }
  }

  updateScrollArea() {
    this.scrollArea.contentSize = {
      width: this.room.width,
      height: Math.max(this.room.height, this.tabs.length * tabPitch),
    };
  }
}
