import { ViewController } from '#app/ui/controllers/ViewController';
import type { VurevidShipParams } from '../data/vurevidModels';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { VurevidShipUiControl } from './vurevidBannerControls';

/** The team's ship. */
export class VurevidShipController extends ViewController<VurevidShipUiControl> {
  constructor(private readonly parameters: VurevidShipParams) {
    super({ view: VurevidShipUiControl, errors: VurevidExceptionHandler });
  }

  get clicked() {
    return this.view.clicked;
  }

  sailTo(x: number, score: number) {
    this.view.setScore(score);
    this.view.sailTo(x);
  }

  protected override async onInitializeAsync() {
    const { view, parameters } = this;
    view.setScore(parameters.currentScore);
    if (parameters.withInteractiveActions) view.clicked.add(this.cheerAsync, this);
  }

  async cheerAsync() {
    await this.view.shipStates_Cheer_Async(this.disposeToken);
    this.view.shipStates_Sail();
  }
}
