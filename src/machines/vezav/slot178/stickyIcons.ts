import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';

export class Slot178SoundComponent extends kit.SlotComponentBase {
  playCashLanding() {
    this.play('cash_landing');
  }

  playDoubledWin() {
    this.play('win_x2');
  }

  private play(id: string) {
    this.machineEnvironment.soundsScene.findById(id)?.extractSound()?.play();
  }
}

/** What has landed in re-spins stays, and each new icon is heard. */
export class Slot178StickyCashIconsComponent extends kit.StickyIconsComponent {
  private readonly activityReSpinDetector = inject(kit.Slot178ReSpinsActivityEngineDetector);
  private readonly soundComponent = inject(Slot178SoundComponent);

  override async stickIconsAsync(token: CancellationToken) {
    const { currentResponse: response, previousResponse: previous } = this;
    if (!this.activityReSpinDetector.isActive(response.viewReels, response, previous)) return;
    if (response.stickyIndexes.length > (previous?.stickyIndexes.length ?? 0)) this.soundComponent.playCashLanding();
    await super.stickIconsAsync(token);
  }

  unStickIcons() {
    this.showAllEntities();
  }

  protected override getStickyIcons(...values: Parameters<kit.StickyIconsComponent['getStickyIcons']>) {
    return super
      .getStickyIcons(...values)
      .filter(({ drawableIndex }) => drawableIndex !== kit.Slot178Constants.PASSING_ICON);
  }
}
