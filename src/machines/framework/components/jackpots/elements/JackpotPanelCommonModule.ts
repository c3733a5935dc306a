import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { Class, Service } from '#core/di/service';
import { ArgumentException } from '#core/errors';
import { IJackpotItemFactory } from '../../../core/components/workComponents';
import { IConditionRegistrar } from '../../../core/states/ICondition';
import { JackpotItemStructureType, type NamedJackpot } from '../NamedJackpot';
import { ITypeToIdMappingConfig, TypeToIdMappingConfig } from './elementConfig';
import { CountingJackpotControlFactory, TextJackpotControlFactory } from './elementControls';
import * as data from './elementData';
import * as updaters from './elementUpdaters';

export enum JackpotDataSource {
  ProgressiveWithPrizePools,
  FeatureMessage,
  PaytableIcons,
}
export enum JackpotUpdateBehavior {
  Regular,
  FakeCounting,
}

type Steps = Readonly<Record<number, ((builder: ContainerBuilder) => void) | undefined>>;

function runStep(steps: Steps, key: number, builder: ContainerBuilder, refusal: string) {
  const step = steps[key];
  if (!step) throw new ArgumentException(refusal);
  step(builder);
}

/**
 * Registers one jackpot of a panel from three choices: how it is drawn, where its amount comes from and how it follows.
 * `JackpotElementsComponent` shows them. A machine registers its own sections after these modules.
 */
export class JackpotPanelCommonModule extends Module {
  private readonly structures: Steps = {
    [JackpotItemStructureType.Static]: (builder) => this.registerTextStructureInfra(builder),
    [JackpotItemStructureType.Counting]: (builder) => this.registerCountingStructureInfra(builder),
  };
  private readonly dataSources: Steps = {
    [JackpotDataSource.ProgressiveWithPrizePools]: (builder) =>
      this.registerProgressiveWithPrizePoolsSourceInfra(builder),
    [JackpotDataSource.FeatureMessage]: (builder) => this.registerFeatureMessageSourceInfra(builder),
    [JackpotDataSource.PaytableIcons]: (builder) => this.registerPaytableIconsSourceInfra(builder),
  };
  private readonly behaviors: Steps = {
    [JackpotUpdateBehavior.Regular]: (builder) => this.regularUpdateBehaviorInfra(builder),
    [JackpotUpdateBehavior.FakeCounting]: (builder) => this.fakeCountingUpdateBehaviorInfra(builder),
  };

  constructor(
    private readonly jackpotType: NamedJackpot,
    private readonly structure = JackpotItemStructureType.Static,
    private readonly dataSource = JackpotDataSource.FeatureMessage,
    private readonly behavior = JackpotUpdateBehavior.Regular,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(TypeToIdMappingConfig).as(ITypeToIdMappingConfig);
    this.registerElementStructure(builder, this.structure);
    this.registerElementDataSource(builder, this.dataSource);
    this.registerElementBehavior(builder, this.behavior);
  }

  registerElementStructure(builder: ContainerBuilder, structure: JackpotItemStructureType) {
    runStep(
      this.structures,
      structure,
      builder,
      `${JackpotItemStructureType[structure]} structure type is not supported by common module. Please ensure that particular structure type should be supported by this common module.`,
    );
  }

  registerElementDataSource(builder: ContainerBuilder, dataSource: JackpotDataSource) {
    runStep(
      this.dataSources,
      dataSource,
      builder,
      `${JackpotDataSource[dataSource]} data source is not supported by common module. Please ensure that particular data source type should be supported by this common module.`,
    );
  }

  registerElementBehavior(builder: ContainerBuilder, behavior: JackpotUpdateBehavior) {
    runStep(
      this.behaviors,
      behavior,
      builder,
      `${JackpotUpdateBehavior[behavior]} behavior is not supported by common module. Please ensure that particular behavior type should be supported by this common module.`,
    );
  }

  protected registerTextStructureInfra(builder: ContainerBuilder) {
    this.add(builder, IJackpotItemFactory, TextJackpotControlFactory);
  }

  protected registerCountingStructureInfra(builder: ContainerBuilder) {
    this.add(builder, IJackpotItemFactory, CountingJackpotControlFactory);
  }

  protected registerProgressiveWithPrizePoolsSourceInfra(builder: ContainerBuilder) {
    this.add(builder, data.IJackpotElementDataCalculator, data.ProgressiveWithPrizePoolsDataCalculator);
  }

  protected registerFeatureMessageSourceInfra(builder: ContainerBuilder) {
    this.add(builder, data.IJackpotElementDataCalculator, data.FeatureMessageDataCalculator);
  }

  protected registerPaytableIconsSourceInfra(builder: ContainerBuilder) {
    this.add(builder, data.IJackpotElementDataCalculator, data.PaytableIconsJackpotElementDataCalculator);
  }

  protected regularUpdateBehaviorInfra(builder: ContainerBuilder) {
    this.add(builder, updaters.IJackpotItemUpdater, updaters.RegularJackpotItemUpdater);
  }

  protected fakeCountingUpdateBehaviorInfra(builder: ContainerBuilder) {
    builder.registerType(updaters.FakeCountingConditionRegistrar).as(IConditionRegistrar);
    this.add(builder, updaters.IJackpotItemUpdater, updaters.FakeCountingJackpotItemUpdater);
  }

  private add<T extends object>(builder: ContainerBuilder, token: Service<T>, type: Class<T, [NamedJackpot]>) {
    builder.register(token, (scope) => scope.create(type, this.jackpotType));
  }
}
