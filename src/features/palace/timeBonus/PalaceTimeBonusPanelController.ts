import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { EmptyPalacePart } from '../screen/PalaceScreenPart';

/** The coins that gather while the player is away. */
export class PalaceTimeBonusPanelController extends EmptyPalacePart {
  timeBonusReady = false;

  constructor(
    /** Where the collected coins fly. */
    protected readonly coinsAnimationHolder: ContainerNode,
  ) {
    super();
  }
  async claimTimeBonusAsync(_token: CancellationToken) {}
}
