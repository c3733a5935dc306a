import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { turnArrow } from '../../common/scene/turnArrow';
import { petStoreItem, petStorePage } from './PetStore.scene';

export class PetStoreItemUiControl extends ui(SceneUiControlBase, petStoreItem, { clicked: 'itemBtn' }) {}

export class PetStorePageUiControl extends ui(PopupV3Layout<void>, petStorePage, {
  doneBtnClicked: 'doneBtn',
  buyBtnClicked: 'buyBtn',
  upArrowClicked: 'upArrowBtn',
  downArrowClicked: 'downArrowBtn',
  storeRoomClicked: 'storeRoomBtn',
  dressingRoomClicked: 'dressingRoomBtn',
  closeButtonClicked: 'closeBtn',
  chicButtonClicked: 'chicButton',
}) {
  override initializeComponents() {
    super.initializeComponents();
    turnArrow(this.nodes.upArrow, -90);
    turnArrow(this.nodes.downArrow, 90);
  }

  setBuyButtonState(isEnabled: boolean) {
    if (isEnabled) this.buyBtn_Up();
    else this.buyBtn_Dis();
  }

  enableUpArrow(isEnabled: boolean) {
    if (isEnabled) this.upArrowBtn_Up();
    else this.upArrowBtn_Dis();
  }

  enableDownArrow(isEnabled: boolean) {
    if (isEnabled) this.downArrowBtn_Up();
    else this.downArrowBtn_Dis();
  }

  /** The store sells; the wardrobe only dresses. */
  setRoom(room: 'Store' | 'Accessories') {
    this[`logStates_${room}`]();
    this[`row1shelfBGStates_${room}`]();
    this[`row2shelfBGStates_${room}`]();
    this[`row3shelfBGStates_${room}`]();
    const isStore = room === 'Store';
    this.nodes.storeTabStates.postStateMachineEvent(isStore ? 'Open' : 'Up');
    this.nodes.dressingTabStates.postStateMachineEvent(isStore ? 'Up' : 'Open');
    if (isStore) this.buyStates_Show();
    else this.buyStates_Hide();
  }

  setBackgroundIcon(icon: AbstractNode) {
    this.nodes.backgroundHolder.setSingleChild(icon);
  }

  backgroundImageAnimation() {
    this.backgroundImageStates_Show();
  }

  setYetiCharacter(character: SceneUiControlBase) {
    this.nodes.yetiHolder.setSingleChild(character.rootNode);
  }

  get shelfRows() {
    return [this.nodes.row1, this.nodes.row2, this.nodes.row3];
  }
}
