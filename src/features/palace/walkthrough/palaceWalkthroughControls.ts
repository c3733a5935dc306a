import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import { hearEvent } from '../screen/hearEvent';
import { palaceTutorialPageItem, type PalaceTutorialPage, palaceWalkthrough } from './PalaceWalkthrough.scene';

export class PalaceTutorialPageItemUiControl extends ui(SceneUiControlBase, palaceTutorialPageItem) {
  showArt(page: PalaceTutorialPage) {
    this.nodes.art.spriteRenderer.frame = page - 1;
  }
}

export class PalaceWalkthroughUiControl extends ui(PopupV3Layout<void>, palaceWalkthrough, {
  nextClicked: 'nextBtn',
  buildClicked: 'buildTargetBtn',
  itemClicked: 'itemTargetBtn',
  skipClicked: 'skipBtn',
}) {
  /** The stars of a finished step belong to the player now. */
  readonly onStarsStartFlying = new Signal();

  override initializeComponents() {
    super.initializeComponents();
    hearEvent(this.nodes.starsStates, 'starsStartFlying', () => {
      this.starsStates_Hide();
      this.onStarsStartFlying.emit();
    });
  }

  showPage(page: PalaceTutorialPage, item: PalaceTutorialPageItemUiControl) {
    item.showArt(page);
    this.nodes.itemHolder.setSingleChild(item.rootNode);
    // Pages that show what to press have no other button.
    if (page === 3 || page === 4) this.nextBtn_Hide();
    else this.nextBtn_Up();
    this.nodes.pageStates.postStateMachineEvent(`Page${page}`);
  }

  hidePage() {
    this.nodes.pageStates.postStateMachineEvent('None');
  }

  setStarsReward(amount: number) {
    this.nodes.starsText.text = `+${amount} stars`;
    this.starsStates_Show();
  }

  protected override onDisposing() {
    this.onStarsStartFlying.clear();
    super.onDisposing();
  }
}
