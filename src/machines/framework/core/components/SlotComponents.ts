import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MachineScope } from '../game/MachineScope';
import { MachineEnvironment } from '../MachineEnvironment';
import { type IRunnableSlotComponent, ISlotComponent } from './ISlotComponent';
import { type ComponentClass, type InstallerClass, ISlotBootstrapper } from './SlotBootstrapper';
import { StateControllersInitializer, TransitionControllersInitializer } from './stateMachineComponents';
import {
  BackgroundMusicComponent,
  SlotControllersStarter,
  TickingTimerStartComponent,
  UpdatableListComponent,
} from './workComponents';

/** Every machine has these. They stand last, unless its list gives them a place. */
const closingComponents: readonly ComponentClass[] = [
  UpdatableListComponent,
  StateControllersInitializer,
  TransitionControllersInitializer,
  SlotControllersStarter,
  TickingTimerStartComponent,
  BackgroundMusicComponent,
];

/** The components of an open machine, in the order of its list. */
export class SlotComponents {
  all: readonly ISlotComponent[] = [];
  private readonly scope = inject(MachineScope);
  private readonly list = inject(ISlotBootstrapper);
  private readonly environment = inject(MachineEnvironment);

  /** The components that have their turn when the reels have stopped. */
  get runnerComponents() {
    return this.all.filter((component): component is IRunnableSlotComponent => 'run' in component);
  }

  create(installer: InstallerClass) {
    const { scope, list } = this;
    scope.create(installer).addComponentsInternal();
    // The values are registered first, since a component may be injected into one that stands before it.
    scope.register((builder) => {
      for (const type of list) {
        const values = list.valuesOf(type);
        if (values && !scope.isRegistered(type)) {
          builder.registerType(type as new (...values: unknown[]) => object, ...values);
        }
      }
    });
    const resolve = (type: ComponentClass): ISlotComponent => scope.resolve(type);
    const listed = [...list].map(resolve);
    const registered = scope.resolveOptionalServiceCollection(ISlotComponent);
    this.all = [...new Set([...listed, ...registered, ...closingComponents.map(resolve)])];
  }

  processEnvironment() {
    for (const component of this.all) component.load?.(this.environment);
    for (const component of this.all) component.processEnvironment?.();
  }

  async initializeAsync(token: CancellationToken) {
    for (const component of this.all) {
      component.initialize?.();
      component.subscribe?.();
    }
    for (const component of this.all) {
      await component.initializeAsync?.(token);
      token.throwIfCancellationRequested();
    }
    for (const component of this.all) component.onGameSceneLoaded?.(this.environment.gameScene);
  }

  slotStarted() {
    for (const component of this.all) component.slotStarted?.();
  }
}
