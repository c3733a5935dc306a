import { tutorialPopup } from '#app/ui/popups/TutorialPopup';
import { BoostModeTutorialPage, BoostModeTutorialUiControl } from '../boostViews';

const explanations = [
  'While the boost runs, boosted features give more.',
  'Each boosted package of the store makes the boost last longer.',
];

export class BoostModeTutorialController extends tutorialPopup({
  view: BoostModeTutorialUiControl,
  pages: explanations.length,
}) {
  protected override async onInitializeAsync() {
    const { view } = this;
    await this.changePageAsync(1);
    view.nextClicked.add(
      () => (this.currentPage < this.maxPages ? this.tryChangePageAsync(this.currentPage + 1) : view.dismiss()),
      this,
    );
    view.closeClicked.add(view.dismiss, view);
  }
  protected async changePageAsync(number: number) {
    const page = await this.controls.createAndInitializeAsync(BoostModeTutorialPage, {
      pathValues: [String(number)],
      token: this.disposeToken,
    });
    page.nodes.explanationText.text = explanations[number - 1]!;
    this.view.nodes.pageHolder.setSingleChild(page.rootNode);
  }
}
