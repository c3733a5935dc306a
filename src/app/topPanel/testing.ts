import { handles, type MessageClass, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { Token } from '#core/di/service';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { runningPromotions } from '#framework/api/promotions/PromotionsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import type { PromotionType } from '#framework/enums/PromotionType';
import { ILobbyService } from '#framework/services/lobby/ILobbyService';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSession } from '#framework/services/session/IGameSession';
import type { Player } from '#standin/Player';
import { headlessClient } from '#test/headlessClient';
import { TopPanelControllerBase } from './TopPanelControllerBase';
import { TopPanelUiControl } from './TopPanelUiControl';

export interface PanelOptions {
  readonly modules?: Parameters<typeof headlessClient>;
  readonly features?: readonly FeatureType[];
  /** Each runs for a minute. */
  readonly promotions?: readonly (readonly [type: PromotionType, data: number])[];
  readonly prepare?: (player: Player) => unknown;
}

/** A headless client whose stage shows and updates a top panel. */
export async function clientWithTopPanel({ modules = [], features = [], promotions = [], prepare }: PanelOptions = {}) {
  const client = await headlessClient(...modules);
  const { scope, player, play, game, stage } = client;
  player.switchFeature(FeatureType.Vault2, false);
  for (const feature of features) player.switchFeature(feature, true);
  for (const [type, data] of promotions) {
    player.state(runningPromotions).push({ type, data, endsAt: +player.now + 60_000 });
  }
  prepare?.(player);
  const synchronize = () => play(scope.resolve(ILobbyService).getUserInfoAsync(true));
  await play(scope.resolve(IFeaturesChecker).getFeatureStatusesAsync(features));
  await synchronize();

  const panel = scope.resolve(TopPanelControllerBase);
  await play(panel.initializeAsync(stage, CancellationToken.NONE));
  panel.isPanelVisible = true;
  game.framePulse.framePulsate.add(panel.update, panel);
  const view = await client.see(TopPanelUiControl);
  await client.wait(100);

  const bus = scope.resolve(IEventAggregator);
  /** The messages of that class from now on. */
  const hear = <M extends object>(type: MessageClass<M>) => {
    const heard: M[] = [];
    bus.addListener({
      handle: handles(
        heard,
        on(type, (message) => heard.push(message)),
      ),
    });
    return heard;
  };
  return { ...client, panel, view, bus, hear, synchronize, session: scope.resolve(IGameSession) };
}

/** Stands in for a feature, with the members that a test needs. */
export const providing =
  <T extends object>(type: Token<T>, members: NoInfer<Partial<T>>) =>
  (builder: ContainerBuilder) =>
    builder.register(type, () => members as T);
