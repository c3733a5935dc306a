import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { placeInRow } from '../../rewards/icons/placeInRow';
import { twoRingWheel } from './PrizeWheel.scene';
import { placeAround, turnAboutMiddle } from './wheelGeometry';
import { ZazoWheel } from './ZazoWheel';

/** A wheel of two rings with up to 12 wedges. For a look of its own a feature extends it, as `PrizeWheelUiControl`. */
export class TwoRingWheelUiControl extends ui(SceneUiControlBase, twoRingWheel) {
  wheel!: ZazoWheel;

  /** Both rings have the same number of wedges, at least one. */
  setSectorsCount(count: number) {
    const { outerWheel, outerWedges, outerSpokes, innerWheel, innerTexts, innerSpokes, tickSound } = this.nodes;
    placeAround(outerWheel, outerWedges, count, 14);
    placeAround(innerWheel, innerTexts, count, 10);
    for (const [ring, spokes] of [
      [outerWheel, outerSpokes],
      [innerWheel, innerSpokes],
    ] as const) {
      placeAround(ring, spokes, count, 8);
      for (const spoke of spokes) spoke.transformModel.angle += 180 / count;
    }
    this.wheel = this.owns(new ZazoWheel(outerWheel, innerWheel, count));
    this.wheel.newSegment.add(() => tickSound.extractSound()?.play(), this);
  }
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
    turnAboutMiddle(this.nodes.outerWheel);
    turnAboutMiddle(this.nodes.innerWheel);
  }
}
