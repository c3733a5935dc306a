import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { IReelEngineUpdatable } from '../core/game/SlotUpdateList';
import { MachineEnvironment } from '../core/MachineEnvironment';
import { IReelsCheatApplier } from '../screen/cheats/IReelsCheatApplier';
import { ReelEngineComponentBase, StandardReelEngineComponent } from './components/ReelEngineComponentBase';
import { DefaultReelsCheatApplier } from './data/DefaultReelsCheatApplier';
import { IMultiReelEngine, IReelEngine } from './engine/IReelEngine';
import { DefaultAnimReelEngine, IAnimReelEngine } from './modes/multiEngine';
import { ISoundModelProvider, ReelSoundModelType } from './sounds/ReelsSoundModel';

/** What the reels of every machine need in the machine's scope. */
export class ReelsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StandardReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(MultiReelEngine).as(IMultiReelEngine).as(IReelEngineUpdatable);
    builder.register(IReelEngine, (scope) => mainEngineOf(scope.resolve(MachineEnvironment))).externallyOwned();
    builder
      .registerType(SoundModelProvider, 'regularSpinSoundModel')
      .keyed(ISoundModelProvider, ReelSoundModelType.REGULAR);
    builder
      .registerType(SoundModelProvider, 'freeSpinSoundModel')
      .keyed(ISoundModelProvider, ReelSoundModelType.FREE_SPINS);
    builder.registerType(DefaultAnimReelEngine).as(IAnimReelEngine);
    builder.registerType(DefaultReelsCheatApplier).as(IReelsCheatApplier);
  }
}

class MultiReelEngine implements IMultiReelEngine, IReelEngineUpdatable {
  private readonly environment = inject(MachineEnvironment);

  get reelEngines() {
    return this.environment.reelEngines;
  }

  update(elapsed: number) {
    const { reelEngines } = this;
    for (let index = 0; index < reelEngines.length; index++) reelEngines[index]!.update(elapsed);
  }
}

class SoundModelProvider implements ISoundModelProvider {
  private readonly environment = inject(MachineEnvironment);

  constructor(private readonly model: 'regularSpinSoundModel' | 'freeSpinSoundModel') {}

  getSoundModel() {
    return this.environment[this.model];
  }
}

/** Services are built before the engine is, so they get an object that passes everything on to it. */
function mainEngineOf(environment: MachineEnvironment): IReelEngine {
  const engine = () => (environment.reelEngine as IReelEngine | undefined) ?? {};
  return new Proxy({} as IReelEngine, {
    get(_target, name) {
      const value: unknown = Reflect.get(engine(), name);
      return typeof value === 'function' ? value.bind(engine()) : value;
    },
    set: (_target, name, value) => Reflect.set(engine(), name, value),
    has: (_target, name) => name in engine(),
  });
}
