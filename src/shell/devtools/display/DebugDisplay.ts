import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { IComponentManager } from '#app/ui/screen/IComponentManager';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { runAndForget } from '#core/tasks/tasks';
import { Game } from '#engine/scene/Game';
import { type DebugData, DebugDisplayMode } from '#framework/services/debug/DebugData';
import { Mode } from '#framework/util/Mode';
import type { IDebugDisplay } from '../../uitest/developerServices';
import { debugDisplay } from './DebugDisplay.scene';
import { debugEntries } from './debugEntries';

export class DebugDisplayUiControl extends ui(SceneUiControlBase, debugDisplay) {
  /** Shows the lines that have a text, without gaps. */
  showLines(entries: readonly DebugData[]) {
    const { lines } = this.nodes;
    let count = 0;
    for (const { data } of entries) {
      const line = data.text ? lines[count++] : undefined;
      if (!line) continue;
      line.text = data.text;
      line.transformModel.color = data.color.toPacked();
    }
    while (count < lines.length) lines[count++]!.text = '';
  }
}

const modes = [undefined, DebugDisplayMode.ShortInfo, DebugDisplayMode.FullInfo];

/** Shows the live state of the client over everything else. It steps from hidden to the short lines, then to all. */
export class DebugDisplay implements IDebugDisplay {
  private readonly game = inject(Game);
  private readonly controls = inject(IUiControlFactory);
  private readonly components = inject(IComponentManager);
  private readonly entries = debugEntries.map((type) => inject(ILifetimeScope).create(type));
  private readonly shown = new DisposableStore();
  private modeIndex = 0;

  switchMode() {
    this.modeIndex = (this.modeIndex + 1) % modes.length;
    runAndForget(this.showAsync(this.modeIndex), this, 'Could not show the debug display');
  }

  dispose() {
    this.shown.dispose();
  }

  private async showAsync(modeIndex: number) {
    const mode = modes[modeIndex];
    const view = mode === undefined ? undefined : await this.controls.createAndInitializeAsync(DebugDisplayUiControl);
    // Another key may have come while the scene loaded.
    if (modeIndex !== this.modeIndex) return view?.dispose();
    this.shown.clear();
    if (!view) return;
    const entries = this.entries.filter(
      ({ displayMode }) => mode === DebugDisplayMode.FullInfo || displayMode === mode,
    );
    const update = () => {
      for (const entry of entries) entry.update(this.game.gameTime);
      view.showLines(entries);
    };
    this.components.add(view.rootNode, { mode: Mode.AlwaysTopAbsolute, transparent: true });
    this.shown.addAll(view, this.game.framePulse.framePulsate.add(update, this));
  }
}
