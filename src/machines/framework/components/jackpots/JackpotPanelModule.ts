import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IJackpotPanelDataProvider, JackpotPanelDataProvider, JackpotTiers } from './JackpotPanelDataProvider';
import { JackpotPopupController, JackpotPopupFactory, QueuedJackpotPopupController } from './jackpotPopups';
import { DefaultJackpotPanelItemComponent, IJackpotItemsPanel } from './panelItems';
import * as queue from './popupQueue';

/** The queue of jackpot popups, with one popup for each name. A jackpot's id is its place among the names. */
export class JackpotPopupsModule extends Module {
  constructor(
    private readonly names: readonly string[] = ['mini', 'minor', 'major', 'mega', 'super', 'grand'],
    private readonly controller = JackpotPopupController,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    for (const name of this.names) {
      builder.register(queue.IJackpotPopupFactory, (scope) => scope.create(JackpotPopupFactory, name));
    }
    builder.register(queue.IJackpotNameMapper, () => new queue.JackpotNameMapper(this.names));
    builder.register(queue.IQueuedJackpotPopupController, (scope) =>
      scope.create(QueuedJackpotPopupController, this.controller),
    );
    builder.registerType(queue.QueuedJackpotPopupDataProvider).as(queue.IJackpotPopupDataProvider);
    builder.registerType(queue.JackpotPopupFactorySelector).as(queue.IJackpotPopupFactorySelector);
    builder.registerType(queue.JackpotPopupProcessor).as(queue.IJackpotPopupProcessor);
  }
}

/** All that `addDefaultJackpotComponents` needs: the pots, their panel and their popups. */
export class JackpotPanelModule extends Module {
  private readonly tiers: JackpotTiers;

  constructor(names?: readonly string[], progressiveIds?: readonly number[]) {
    super();
    this.tiers = new JackpotTiers(names, progressiveIds);
  }

  load(builder: ContainerBuilder) {
    builder.register(JackpotTiers, () => this.tiers);
    builder.registerType(JackpotPanelDataProvider).asSelf().as(IJackpotPanelDataProvider);
    builder.registerType(DefaultJackpotPanelItemComponent).as(IJackpotItemsPanel);
    builder.registerModule(new JackpotPopupsModule(this.tiers.names));
  }
}
