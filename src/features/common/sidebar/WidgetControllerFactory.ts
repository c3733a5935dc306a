import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IWidgetParams } from './IWidgetParams';
import type { WidgetControllerBase } from './WidgetControllerBase';
import type { WidgetEnabledChecker } from './WidgetEnabledChecker';

type LoadWidget = () => Promise<new () => WidgetControllerBase>;

/** Creates the widget of one kind. Register it without a lifetime, so that each machine gets a new one. */
export class WidgetControllerFactory {
  private readonly controllerFactory = inject(IControllerFactory);

  constructor(
    readonly widgetEnabledChecker: WidgetEnabledChecker,
    private readonly loadController: LoadWidget,
  ) {}

  /** Loads the widget's code, and resolves to the widget before it starts. */
  async createAsync(parameters: IWidgetParams, context: IViewContext | undefined, token: CancellationToken) {
    const type = await this.loadController();
    token.throwIfCancellationRequested();
    return this.controllerFactory
      .createEx(type)
      .set((widget) => widget.attach(this.widgetEnabledChecker, parameters))
      .withContext(context)
      .buildAsync(token);
  }
}
export type IWidgetFactory = WidgetControllerFactory;
export const IWidgetFactory = service<IWidgetFactory>('IWidgetFactory');

/** The checker needs no registration. */
export function widgetFactory(
  checker: new () => WidgetEnabledChecker,
  load: LoadWidget,
): new () => WidgetControllerFactory {
  return class extends WidgetControllerFactory {
    constructor() {
      super(new checker(), load);
    }
  };
}
