import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { probabilityTeaser } from '../../common/quests/Quests.scene';

export class ProbabilityTeaserUiControl extends ui(SceneUiControlBase, probabilityTeaser) {}

/** Promises the next bonus quest, below as many cards as it is told. */
export class ProbabilityTeaserController extends ViewController<ProbabilityTeaserUiControl> {
  constructor(private readonly top: number) {
    super({ view: ProbabilityTeaserUiControl });
  }

  protected override async onInitializeAsync() {
    this.view.rootNode.transformModel.y = this.top;
  }
}
