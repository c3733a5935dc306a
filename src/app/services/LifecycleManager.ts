import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { Game } from '#engine/scene/Game';
import { GamePausedEvent, GameResumedEvent } from '../stages/stageEvents';

/** Tells the client when the application goes to the background and comes back. */
export class LifecycleManager {
  isGamePaused = false;
  private readonly eventPublisher = inject(IEventPublisher);
  private readonly gameView = inject(Game).gameView;
  private readonly subscriptions = new DisposableStore(
    this.gameView.paused.add(this.pause, this),
    this.gameView.resumed.add(this.resume, this),
  );

  pause() {
    if (this.isGamePaused) return;
    this.isGamePaused = true;
    this.eventPublisher.sendMessage(new GamePausedEvent());
  }

  resume() {
    if (!this.isGamePaused) return;
    this.isGamePaused = false;
    this.eventPublisher.sendMessage(new GameResumedEvent());
  }

  dispose() {
    this.subscriptions.dispose();
  }
}
export { LifecycleManager as IPauseResumeController };
