import type { StartGameResponse } from '../../../framework/core/answers/StartGameResponse';
import type { StartGameResponseDto } from '../../../framework/net/api/gameRecords';
import { DefaultStartGameResponseConverter } from '../../../framework/net/conversion/converters';

/**
 * For a machine whose server sends the rows of the initial reels from below. A rule of its game turns them:
 *
 *     start({ seat: { last } }, answer) {
 *       answer.initialReels = last?.viewReels.toReversed();
 *     },
 */
export class Slot119StartGameResponseConverter extends DefaultStartGameResponseConverter {
  override map(source: StartGameResponseDto, model: StartGameResponse) {
    super.map(source, model);
    // Those of the last spin, which stand in for missing ones, are the right way up.
    if (source.initialReels) model.initialReels?.reverse();
  }
}
