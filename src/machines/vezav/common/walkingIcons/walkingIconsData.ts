import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Random } from '#core/Random';
import { ConditionConstants } from '../../../framework/components/conditions/ConditionConstants';
import { IConditionProvider } from '../../../framework/components/conditions/ConditionProvider';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { ReelsMatrixTools } from '../../../framework/net/features/ReelsMatrixTools';
import { IconIndex } from '../../../framework/reels/data/cells';

export interface IWalkingIconDataProvider {
  /** The cells over which the walking icons of the current answer stand. */
  getData(): IconIndex[];
}
export const IWalkingIconDataProvider = service<IWalkingIconDataProvider>('IWalkingIconDataProvider');

export class ViewReelsWalkingIconDataProvider implements IWalkingIconDataProvider {
  private readonly responseProvider = inject(IResponseProvider);

  constructor(private readonly iconIds: readonly number[]) {}

  getData() {
    return ReelsMatrixTools.find(this.responseProvider.current.viewReels, this.iconIds);
  }
}

/** Puts icons on reels of its own choice, one on each line from `line` on. The next answer tells where they walk. */
export class Slot261RandomWalkingIconsDataProvider implements IWalkingIconDataProvider {
  count = 1;
  private readonly random = new Random();

  constructor(
    private readonly wildIconId: number,
    private readonly reelCount: number,
    private readonly line = 0,
  ) {}

  getData() {
    const lines = Array.from({ length: this.count }, (_, index) => this.line + index);
    return lines.map((line) => new IconIndex(this.random.next(this.reelCount), line, this.wildIconId));
  }
}

/** Asks another provider while the current answer has won a scatter game. */
export class ScatterAwareWalkingIconDataProvider implements IWalkingIconDataProvider {
  private readonly isScatter = inject(IConditionProvider).getCondition(ConditionConstants.IS_SCATTER);

  constructor(
    private readonly scatterDataProvider: IWalkingIconDataProvider,
    private readonly regularDataProvider: IWalkingIconDataProvider,
  ) {}

  getData() {
    return (this.isScatter.isSatisfied() ? this.scatterDataProvider : this.regularDataProvider).getData();
  }
}
