import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';

/** Holds a token that is cancelled when the view is disposed. */
export class ViewDisposeToken<View extends Pick<SceneUiControlBase, 'disposing'>> {
  private readonly source = new CancellationTokenSource();
  readonly disposeToken = this.source.token;

  constructor(readonly view: View) {
    view.disposing.add(this.onDisposing, this);
  }

  private onDisposing() {
    this.view.disposing.remove(this.onDisposing, this);
    this.source.cancel();
  }
}
