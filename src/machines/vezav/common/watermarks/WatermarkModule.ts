import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  type FixedWatermarkDataProvider,
  IWatermarkDataProvider,
  RandomWatermarkDataProvider,
  type WatermarkItem,
} from '../../../framework/components/watermarks/watermarkData';
import { WatermarkRenderNodeFactory } from '../../../framework/components/watermarks/WatermarkRenderNode';
import {
  WatermarkEngineController,
  WatermarkSlotComponent,
} from '../../../framework/components/watermarks/WatermarkSlotComponent';

/** The watermarks of a machine whose items are of the given class. The machine says what is drawn for them. */
export class WatermarkModule extends Module {
  constructor(
    private readonly itemClass: new (count?: number) => WatermarkItem,
    private readonly dataProvider: typeof FixedWatermarkDataProvider = RandomWatermarkDataProvider,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(this.dataProvider, undefined, this.itemClass).as(IWatermarkDataProvider);
    builder.registerType(WatermarkRenderNodeFactory);
    builder.registerType(WatermarkEngineController);
    builder.registerType(WatermarkSlotComponent);
  }
}
