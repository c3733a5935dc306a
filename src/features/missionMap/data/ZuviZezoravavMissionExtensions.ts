import { MilestoneStatuses } from '#framework/enums/MilestoneStatuses';
import type { MilestoneInfo, MissionInfo, TaskGoalInfo, TaskInfo } from '../../common/missions/missionModels';

export enum ZuviZezoravavDifficultyType {
  Easy,
  Medium,
  Hard,
}
export const TaskInfoStatuses = { IN_PROGRESS: 'TASK_IN_PROGRESS', ACHIEVED: 'TASK_ACHIEVED' } as const;

const valueOf = (goal: TaskGoalInfo | undefined, name: string) =>
  Number(goal?.values.find(({ propertyName }) => propertyName === name)?.value ?? 0);

export class ZuviZezoravavMissionExtensions {
  static getMissionDifficulty({ choices }: MissionInfo): ZuviZezoravavDifficultyType | undefined {
    const chosen = choices.find(({ name }) => name === 'difficulty')?.value;
    return ZuviZezoravavDifficultyType[chosen as keyof typeof ZuviZezoravavDifficultyType];
  }

  /** Returns the milestone that the player works on. */
  static activeMilestone(milestones: readonly MilestoneInfo[]): MilestoneInfo | undefined {
    return milestones.find(({ status }) => status === MilestoneStatuses.ACTIVE);
  }

  /** The one whose goals the player sees. It stays until its reward is collected. */
  static shownMilestone(milestones: readonly MilestoneInfo[]): MilestoneInfo | undefined {
    return this.activeMilestone(milestones) ?? milestones.find(({ status }) => status === MilestoneStatuses.REWARDED);
  }

  /** 0 without a task that names a machine. */
  static machineId(tasks: readonly TaskInfo[]): number {
    return tasks.map(({ goal }) => valueOf(goal, 'machineId')).find((id) => id > 0) ?? 0;
  }

  static getTargetValue(goal: TaskGoalInfo | undefined): number {
    return valueOf(goal, 'target');
  }

  /** Sorts them as the map shows them, from the first to the last. */
  static inOrder(milestones: readonly MilestoneInfo[]): MilestoneInfo[] {
    return milestones.toSorted((one, other) => Number(one.configurationId) - Number(other.configurationId));
  }

  static isAchieved({ status }: Pick<TaskInfo, 'status'>): boolean {
    return status?.toUpperCase() === TaskInfoStatuses.ACHIEVED;
  }
}
