import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { placeInRow } from '../../rewards/icons/placeInRow';
import { twoRingWheel } from './PrizeWheel.scene';
import { placeAround, turnAboutMiddle } from './wheelGeometry';
import { ZazoWheel } from './ZazoWheel';

/** A wheel of two rings with 12 wedges each. For a look of its own a feature extends it, as `PrizeWheelUiControl`. */
export class TwoRingWheelUiControl extends ui(SceneUiControlBase, twoRingWheel) {
  readonly wheel = this.owns(
    new ZazoWheel(this.nodes.outerWheel, this.nodes.innerWheel, this.nodes.outerWedges.length),
  );

  setOuterIcon(index: number, icon: SceneUiControlBase) {
    const wedge = this.nodes.outerWedges[index];
    if (!wedge) return icon.dispose();
    wedge.removeAllChildren();
    placeInRow(wedge, [icon]);
  }

  setInnerText(index: number, words: string) {
    const wedge = this.nodes.innerTexts[index];
    if (wedge) wedge.text = words;
  }

  override initializeComponents() {
    super.initializeComponents();
    const { outerWheel, outerWedges, innerWheel, innerTexts, tickSound } = this.nodes;
    placeAround(outerWheel, outerWedges, outerWedges.length, 22);
    placeAround(innerWheel, innerTexts, innerTexts.length, 18);
    for (const ring of [outerWheel, innerWheel]) turnAboutMiddle(ring);
    this.wheel.newSegment.add(() => tickSound.extractSound()?.play(), this);
  }
}
