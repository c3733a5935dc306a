import { withSettings } from '#app/ui/controllers/withSettings';
import { inject } from '#core/di/inject';
import type { Service } from '#core/di/service';
import type { BottomPanelTabButtonUiControl } from '../../common/bottomPanel/BottomPanelTabButtonUiControl';
import type { IButtonSource } from '../../common/bottomPanel/buttonSources';
import { TabButtonControllerBase, type TabButtonSettings } from '../../common/bottomPanel/TabButtonControllerBase';

interface SourcedSettings<
  S extends IButtonSource,
  V extends BottomPanelTabButtonUiControl,
> extends TabButtonSettings<V> {
  readonly source: Service<S>;
}

/** A button that follows what its feature tells it. */
abstract class SourcedTabButtonController<
  S extends IButtonSource,
  V extends BottomPanelTabButtonUiControl,
> extends TabButtonControllerBase<V> {
  protected readonly feature: S;

  constructor({ source, ...settings }: SourcedSettings<S, V>) {
    super(settings);
    this.feature = inject(source);
  }

  protected override onRun() {
    super.onRun();
    const update = () => this.setButtonStateInternalAsync();
    this.owns(this.feature.changed.add(update, this, 'Could not update the button'));
  }
}

export const sourcedTabButton = <S extends IButtonSource, V extends BottomPanelTabButtonUiControl>(
  settings: SourcedSettings<S, V>,
) => withSettings(SourcedTabButtonController<S, V>, settings);
