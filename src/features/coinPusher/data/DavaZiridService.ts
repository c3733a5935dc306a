import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ServerErrorException } from '#framework/api/pipeline/apiErrors';
import { DavaZiridApi, type DavaZiridMovesResponse, type DavaZiridStateResponse } from './DavaZiridApi';
import { IDavaZiridDataProvider } from './DavaZiridDataProvider';

/** Reads the board and drops chips on it. */
export class DavaZiridService {
  private readonly api = inject(DavaZiridApi);
  private readonly dataProvider = inject(IDavaZiridDataProvider);
  /** It is kept after a failure, so that the server books a second try only once. */
  private dropId = newGuid();

  async getStateAsync(token?: CancellationToken): Promise<DavaZiridStateResponse> {
    const state = await this.api.getStateAsync(token);
    // The board shows what came of a drop whose answer was lost, so the next press is a new one.
    this.dropId = newGuid();
    await this.dataProvider.receiveAsync(state.chips);
    return state;
  }
  /** It takes no token, because what the server has paid must arrive. */
  async dropAsync(position: number, chips: number): Promise<DavaZiridMovesResponse> {
    try {
      const answer = await this.api.dropAsync(position, chips, this.dropId);
      this.dropId = newGuid();
      await this.dataProvider.receiveAsync(answer.chips);
      return answer;
    } catch (error) {
      // A refusal books nothing, so the next press is a new one.
      if (error instanceof ServerErrorException) this.dropId = newGuid();
      throw error;
    }
  }
}
export { DavaZiridService as IDavaZiridService };
