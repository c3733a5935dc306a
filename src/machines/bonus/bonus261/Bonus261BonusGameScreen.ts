import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { ControlNode } from '#engine/nodes/ControlNode';
import { BonusScreen } from '../common/BonusScreen';
import { bonus261Scene, offerPopup261 } from './Bonus261.scene';
import type { Bonus261ExcludedItemModel, Bonus261MultipliersModel } from './models261';

const exclusionDuration = 400;

export class Bonus261BonusGameScreen extends ui(BonusScreen, bonus261Scene) {
  readonly multipliersAppeared = new Signal();

  async showIntroAsync(token: CancellationToken) {
    await this.popup_show_Async(token);
    await this.multipliersAnimation_appear_Async(token);
    this.multipliersAppeared.emit();
    await this.itemsAnimation_appear_Async(token);
  }

  showFirstPickAsync(token: CancellationToken) {
    return this.showIndicatorStateWithFadeAsync('first', token);
  }

  async showIndicatorStateWithFadeAsync(state: 'first' | 'last', token: CancellationToken) {
    this.itemsAnimation_faded();
    this.multipliersAnimation_faded();
    await this.nodes.pickIndicator.postStateMachineEventAsync(state, token);
    this.pickIndicator_hide();
    this.itemsAnimation_static();
    this.multipliersAnimation_static();
  }

  onFirstPickSound() {
    this.playSound('first_pick_sound');
  }

  setMultiplierValues({ allMultipliers, intValues }: Bonus261MultipliersModel) {
    for (const [place, { multiplierId }] of allMultipliers.entries()) {
      this.nodes.multiplierText[multiplierId]!.text = `x${intValues[place]}`;
    }
  }

  setMultiplierStates({ allMultipliers }: Bonus261MultipliersModel) {
    for (const { multiplierId, isActive } of allMultipliers) {
      this.nodes.multipliers[multiplierId]!.postStateMachineEvent(isActive ? 'active' : 'excluded');
    }
  }

  setActiveItems(indexes: readonly number[]) {
    for (const index of indexes) this.showItem(this.nodes.items[index]!, 'default', '');
  }

  setSelectedItems(indexes: readonly number[]) {
    for (const index of indexes) this.showItem(this.nodes.items[index]!, 'selected', 'YOURS');
  }

  /** Tells the player's own item from the other one while both can be pressed. */
  markOwnItem(index: number) {
    this.nodes.items[index]!.findByIdAs(ControlNode, 'mark')?.postStateMachineEvent('own');
  }

  setExcludedItems(items: readonly Bonus261ExcludedItemModel[]) {
    for (const { itemIndex, multiplierValue } of items) {
      this.showItem(this.nodes.items[itemIndex]!, 'excluded', `x${multiplierValue}`);
    }
  }

  async excludeItemAsync(itemIndex: number, multiplierId: number, multiplierValue: number, token: CancellationToken) {
    this.setExcludedItems([{ itemIndex, multiplierValue }]);
    this.nodes.multipliers[multiplierId]!.postStateMachineEvent('excluded');
    await delay(exclusionDuration, token);
  }
}

export class Bonus261OfferPopup extends ui(PopupV3Layout<boolean>, offerPopup261) {
  override defaultResult = false;

  override initializeComponents() {
    this.nodes.acceptBtn.clicked.add(() => this.close(true), this);
    this.nodes.rejectBtn.clicked.add(() => this.close(false), this);
  }
}
