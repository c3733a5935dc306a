import { string } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { featureArt, table, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { TournamentScoreTrigger } from './tournamentModels';

export enum TournamentsAssetsItemType {
  Default = 'DEFAULT',
}
export enum TournamentsAssetsGroupType {
  ViewIcon = 'VIEW_ICON',
  ViewLeaderboard = 'VIEW_LEADERBOARD',
}
export const TournamentsAssetsItemNames = {
  TOURNAMENTS_ICON: 'TOURNAMENTS_ICON',
  PANELSP_BG: 'PANELSP_BG',
} as const;

class ScoreTriggerRow {
  triggerName = string();
  score = 0;
  description = string();
}

/** Reads what scores in a tournament. */
export class TournamentsDynamicConfigProvider extends featureArt(
  { key: DynamicAssetKey.Tournaments },
  { readTriggersAsync: table('Config_ScoreTriggers', ScoreTriggerRow) },
) {
  async getDynamicConfigAsync(token?: CancellationToken): Promise<readonly TournamentScoreTrigger[]> {
    const rows = await this.readTriggersAsync(token);
    return rows.map((row) => new TournamentScoreTrigger(row.triggerName ?? '', row.score, row.description ?? ''));
  }
}
export { TournamentsDynamicConfigProvider as ITournamentsDynamicConfigProvider };

/** Reads the pictures of the tournament that is on. Each user gets a provider of its own, and disposes it. */
export class TournamentsDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.Tournaments },
  {
    readGroupAsync: texts(
      (type: TournamentsAssetsItemType, group: TournamentsAssetsGroupType) => `Art_${type}_${group}`,
    ),
  },
) {
  async getAssetImageItemAsync(
    type: TournamentsAssetsItemType,
    group: TournamentsAssetsGroupType,
    name: string,
    token?: CancellationToken,
  ): Promise<AbstractNode | undefined> {
    const address = (await this.readGroupAsync(type, group, token)).get(name);
    return address ? this.getImageAssetAsync(address, token) : undefined;
  }
}
export { TournamentsDynamicAssetsProvider as ITournamentsDynamicAssetsProvider };
