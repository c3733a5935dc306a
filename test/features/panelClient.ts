import type { ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IBoardGameLauncher } from '#features/common/barGames/IBoardGameLauncher';
import { fillsBar } from '#framework/api/boardGames/BarAccumulationApi.standin';
import type { FeatureType } from '#framework/enums/FeatureType';
import { intoMachine, playable } from '#standin/features';
import { featureClient } from './featureClient';

interface PanelOptions {
  readonly feature: FeatureType;
  readonly modules: readonly Module[];
  /** The bar that the spins fill, by the text of its `BoardGameType`. */
  readonly bar?: string;
  readonly switches?: readonly FeatureType[];
  readonly register?: (builder: ContainerBuilder) => void;
  readonly show?: Parameters<typeof playable>[0]['show'];
}

/** A machine with the panel of one game. Its board only notes in `boards` that it was opened, and closes at once. */
export async function panelClient({ feature, modules, bar, switches = [], register, show }: PanelOptions) {
  const boards: number[] = [];
  const game = { name: 'Panel', where: '', way: [], switches: [feature, ...switches], rivals: 'board games', show };
  const client = await featureClient(game.name, {
    parts: [playable(game), ...(bar ? [fillsBar(bar, 5)] : [])],
    modules: [
      ...modules,
      (builder: ContainerBuilder) => {
        const openAsync = async (gameId: number) => void boards.push(gameId);
        builder.registerInstance({ openAsync }).keyed(IBoardGameLauncher, feature);
        register?.(builder);
      },
    ],
  });
  await client.walk(intoMachine);
  return { ...client, boards };
}
