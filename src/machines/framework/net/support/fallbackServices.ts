import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IExtraWinApi } from '#framework/api/slots/ExtraWinApi';
import { IGameSession } from '#framework/services/session/IGameSession';
import { ILastRequestGuidProvider } from '../routes/ILastRequestGuidProvider';

// These serve a machine whose answers do not bring the same by themselves.

export class LevelInfoFallbackService {
  private readonly gameSession = inject(IGameSession);

  async getUserLevelInfoAsync() {
    const { level, prevLevelExperience, nextLevelExperience } = this.gameSession.userLevel;
    const experience = this.gameSession.experienceController.currentExperience;
    return { level, prevLevelExperience, nextLevelExperience, experience };
  }
}

export class ExtraWinFallbackService {
  private readonly api = inject(IExtraWinApi);
  private readonly lastGuid = inject(ILastRequestGuidProvider);
  private readonly slotIdStorage = inject(ISlotIdStorage);

  /** What the last spin has won beside its reels. */
  getExtraWinAsync(token?: CancellationToken) {
    return this.api.getExtraWinAsync(this.lastGuid.getLast(), this.slotIdStorage.currentSlotId, token);
  }
}
