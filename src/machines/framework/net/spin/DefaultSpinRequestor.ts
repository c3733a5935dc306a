import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ApiRequestCheatTools } from '#framework/enums/ApiRequestCheat';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import { ITouchAreaProvider } from '../../screen/touch/TouchAreaHolder';
import { ILastRequestGuidProvider } from '../routes/ILastRequestGuidProvider';
import { SPIN_ROUTE } from '../routes/MaasRoutes';
import { IRequestGuidManager } from '../routes/RequestGuidManager';
import { ServerSpinRequestor } from './ServerSpinRequestor';
import { SpinFacade } from './SpinFacade';

/** Asks for the spins of a classic machine. */
export class DefaultSpinRequestor extends ServerSpinRequestor {
  private readonly spinFacade = inject(SpinFacade);
  private readonly featureManager = inject(GameFeatureManager);
  private readonly slotIdStorage = inject(ISlotIdStorage);
  private readonly lastGuid = inject(ILastRequestGuidProvider);
  private readonly guidManager = inject(IRequestGuidManager);
  private readonly touchAreas = inject.optional(ITouchAreaProvider);

  protected requestAsync(token: CancellationToken) {
    // The GUID is released only now, so that until the next spin it still names this one.
    this.guidManager.clear(SPIN_ROUTE);
    const cheat = ApiRequestCheatTools.tryParse(this.touchAreas?.touchArea?.takeCheat());
    const { featureManager, slotIdStorage, lastGuid } = this;
    return this.spinFacade.spinAsync(featureManager, slotIdStorage.currentSlotId, lastGuid.getLast(), cheat, token);
  }
}
