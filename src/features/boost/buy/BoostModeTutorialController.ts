import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { BoostModeTutorialPage, BoostModeTutorialUiControl } from '../boostViews';

const explanations = [
  'While the boost runs, boosted features give more.',
  'Each boosted package of the store makes the boost last longer.',
];

export class BoostModeTutorialController extends howToPlay({
  view: BoostModeTutorialUiControl,
  pages: explanations.length,
}) {
  protected override async createPageAsync(number: number) {
    const place = { pathValues: [String(number)], token: this.disposeToken };
    const page = await this.controls.createAndInitializeAsync(BoostModeTutorialPage, place);
    page.nodes.explanationText.text = explanations[number - 1]!;
    return page;
  }
}
