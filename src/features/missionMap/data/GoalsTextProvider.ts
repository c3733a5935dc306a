import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { TaskInfo } from '../../common/missions/missionModels';
import { GoalInfo } from '../goalMessages';
import { IZuviZezoravavAssetsProvider } from './ZuviZezoravavAssetsProvider';
import { ZuviZezoravavMissionExtensions } from './ZuviZezoravavMissionExtensions';

/** One goal as the screens show it. */
export interface GoalModel {
  readonly ruleId: string;
  /** A title that ends with a colon, and what is to be done. */
  readonly goalText: string;
  readonly status: string | undefined;
  readonly targetValue: number;
}
/** The same with how far the player has come. */
export interface ZuviZezoravavMissionGoal extends GoalModel {
  readonly progressValue: number;
}

export class GoalsTextProvider {
  private readonly assets = inject(IZuviZezoravavAssetsProvider);

  async getGoalAsync(
    { ruleId = '', goal, state, status }: TaskInfo,
    token?: CancellationToken,
  ): Promise<ZuviZezoravavMissionGoal> {
    const values = (goal?.values ?? []).map(({ propertyName = '', value }) => [propertyName, value] as const);
    const targetValue = ZuviZezoravavMissionExtensions.getTargetValue(goal);
    const goalText = await this.getTextAsync(new GoalInfo(ruleId, values, state, status), targetValue, token);
    return { ruleId, goalText, status, targetValue, progressValue: Number(state ?? 0) };
  }

  /** A rule that the server has no words for is named by its target alone. */
  private async getTextAsync({ ruleId }: GoalInfo, target: number, token?: CancellationToken): Promise<string> {
    const pattern = (await this.assets.getGoalTextsAsync(token)).get(ruleId) ?? 'Goal: reach {0}';
    return formatComposite(pattern, TypeExtensions.toCommaSeparatedString(target));
  }

  dispose() {
    this.assets.dispose();
  }
}
