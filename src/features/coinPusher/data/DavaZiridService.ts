import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { UnseenTurn } from '../../common/UnseenTurn';
import { DavaZiridApi, type DavaZiridFallenChip, type DavaZiridStateResponse } from './DavaZiridApi';
import { IDavaZiridDataProvider } from './DavaZiridDataProvider';

/** The server pays by this rule: a coin that hits a divider is lost. */
export const isWon = (
  { fallenPosition: { oxPosition } }: DavaZiridFallenChip,
  { leftDivider, rightDivider }: Pick<DavaZiridStateResponse, 'leftDivider' | 'rightDivider'>,
) => oxPosition > leftDivider && oxPosition < rightDivider;

/** Reads the board and drops chips on it. */
export class DavaZiridService {
  /** The bundles that an earlier drop has won without the player seeing it, as of the last reading of the board. */
  unseenBundleIds: readonly number[] = [];
  private readonly api = inject(DavaZiridApi);
  private readonly dataProvider = inject(IDavaZiridDataProvider);
  /** It notes the bundle of each coin on the board, because the answer names only the coins that fall. */
  readonly lastDrop = new UnseenTurn(
    'DavaZirid',
    async (id, position: number, chips: number, _bundleIds: Readonly<Record<number, number>>) => {
      const answer = await this.api.dropAsync(position, chips, id);
      await this.dataProvider.receiveAsync(answer.chips);
      return answer;
    },
  );

  async getStateAsync(token?: CancellationToken): Promise<DavaZiridStateResponse> {
    const [, , bundleIds = {}] = this.lastDrop.openValues ?? [];
    // It comes first, since the server may book the drop only now.
    const unseen = await this.lastDrop.recallAsync();
    const state = await this.api.getStateAsync(token);
    await this.dataProvider.receiveAsync(state.chips);
    const won = (unseen?.moves ?? [])
      .flatMap(({ fallenChips }) => fallenChips ?? [])
      .filter((one) => isWon(one, state));
    const { id, bundleId = 0 } = unseen?.droppedChip ?? {};
    this.unseenBundleIds = won.flatMap((one) => (one.id === id ? bundleId : bundleIds[one.id]) || []);
    if (unseen && !this.unseenBundleIds.length) this.lastDrop.end();
    return state;
  }
}
export { DavaZiridService as IDavaZiridService };
