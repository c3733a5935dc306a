import { Signal } from '#core/signals/Signal';
import { AbstractVideoPlayer } from '../AbstractVideoPlayer';
import { AutoPlayBehavior } from '../VideoDataSourceDescription';

export abstract class WebAbstractVideoPlayer extends AbstractVideoPlayer {
  /** From now on an element of the page shows the clip, and the frame has no texture. */
  readonly altOutputUsed = new Signal();
  readonly subtitlesOnLoaded = new Signal();

  /** In a page it is the data source that asks for it. */
  get autoplay() {
    return AutoPlayBehavior.OFF;
  }

  set autoplay(_behavior: AutoPlayBehavior) {}

  protected override onDisposing() {
    super.onDisposing();
    this.altOutputUsed.clear();
    this.subtitlesOnLoaded.clear();
  }
}
