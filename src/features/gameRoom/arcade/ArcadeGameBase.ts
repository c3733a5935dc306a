import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ILifetimeScopeFactory, type ModuleClass } from '#app/ui/controllers/ILifetimeScopeFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { withSettings } from '#app/ui/controllers/withSettings';
import type { FeatureExceptionHandlerBase } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { IScreenFactory } from '#app/ui/popups/system/ScreenFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { ControllerState } from '#core/controllers/Controller';
import { SECOND } from '#core/dates';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import { DisposableStore } from '#core/DisposableStore';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay, whenAny } from '#core/tasks/tasks';
import type { FeatureLoadingEventType } from '#framework/enums/FeatureLoadingEventType';
import { ILoadingProfiler } from '#framework/services/eventstream/FeatureLoadingProfiler';
import { IGameRoomEventStream } from '../data/GameRoomEventStream';
import type { IArcadeFeaturesChecker } from './ArcadeFeaturesChecker';
import type { ArcadeGameIds, ArcadePlace, IArcadeGame } from './arcadeServices';

interface ArcadeParts {
  readonly module: ModuleClass;
  readonly controller: new () => IArcadeGameController;
}
export interface ArcadeGameSettings {
  readonly gameId: ArcadeGameIds;
  readonly loadingEvent: FeatureLoadingEventType;
  readonly checker: Class<IArcadeFeaturesChecker, []>;
  readonly errors: Class<FeatureExceptionHandlerBase>;
  /** Loads the code of the game. */
  readonly load: () => Promise<ArcadeParts>;
}
export type IArcadeGameController = UiController;

const longestWait = 10 * SECOND;

/** Opens the scope of a game, builds its controller there, and plays it until the player leaves. */
export abstract class ArcadeGameBase implements IArcadeGame {
  private readonly roomScope = inject(ILifetimeScope);
  private readonly lifetimeScopeFactory = inject(ILifetimeScopeFactory);
  private readonly exceptionHandlerFactory = inject(IExceptionHandlerFactory);
  private readonly loadingProfiler = inject(ILoadingProfiler);
  private readonly eventStream = inject(IGameRoomEventStream);
  private readonly overlays = inject(IOverlayController);
  private readonly screens = inject(IScreenFactory);
  private readonly checker: IArcadeFeaturesChecker;
  private scope: ILifetimeScope | undefined;

  constructor(private readonly settings: ArcadeGameSettings) {
    this.checker = inject(settings.checker);
  }

  get gameId() {
    return this.settings.gameId;
  }

  async runAsync({ canvas, viewContext, token, opened }: ArcadePlace) {
    const { gameId, settings } = this;
    try {
      // The second overlay takes over from the first one, or the room would flash up between them.
      using overlay = new DisposableStore();
      if (!(await this.getReadyAsync(viewContext, token, overlay))) return;
      overlay.add(this.overlays.showGlobalOverlay({ name: 'ArcadeGame', delay: 300 }));
      using profile = this.loadingProfiler.profile(settings.loadingEvent, gameId);
      const { module, controller } = await settings.load();
      this.scope = this.lifetimeScopeFactory.getCustomLifeTimeScope(module, this.roomScope);
      const builder = this.scope.resolve(IControllerFactory).createEx(controller);
      builder.set((game) =>
        game.stateChanged.addOnce((state) => {
          profile.dispose();
          overlay.dispose();
          if (state !== ControllerState.Initialized) return;
          this.eventStream.gameSuccess(gameId);
          opened();
        }, this),
      );
      await builder.withCanvas(canvas).withContext(viewContext).runAsync(token);
    } catch (error) {
      const errors = this.exceptionHandlerFactory.create(settings.errors);
      await errors.handleExceptionWithErrorPopupAsync(error, 'Could not play the game');
    }
  }

  dispose() {
    this.scope?.dispose();
  }

  /** The package of a game may still be on its way when the player presses its icon. */
  private async getReadyAsync(view: IViewContext, token: CancellationToken, overlay: DisposableStore) {
    const { checker } = this;
    if (checker.isEnabled && !checker.isInMaintenance && !checker.isFeatureAssetsReady) {
      overlay.add(this.overlays.showGlobalOverlay({ name: 'ArcadeGame', text: 'Loading the game', delay: 300 }));
      checker.hurry();
      await whenAny([checker.whenReadyAsync(token), delay(longestWait, token)]);
    }
    if (checker.isFeatureReady) return true;
    overlay.clear();
    using notice = await (checker.isEnabled && !checker.isInMaintenance
      ? this.screens.assetsOnTheWayPopup()
      : arcadeClosedPopup(this.screens));
    if (checker.isFeatureReady) return true;
    using _ = checker.onFeatureReady.add(notice.dismiss, notice);
    await view.showModalPopupV3Async(notice, token);
    return checker.isFeatureReady;
  }
}

/** `class FiveOakArcadeGame extends arcadeGame({ gameId, loadingEvent, checker, errors, load }) {}` */
export const arcadeGame = (settings: ArcadeGameSettings) => withSettings(ArcadeGameBase, settings);

export const arcadeClosedPopup = (screens: IScreenFactory) =>
  screens
    .getGenericPopup()
    .withTitle('Back soon')
    .withText(['This game is being improved.', 'Please come back later.'])
    .withButtons(['OK']);
