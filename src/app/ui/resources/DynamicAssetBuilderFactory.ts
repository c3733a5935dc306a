import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import type { SoundNode } from '#engine/nodes/media/SoundNode';
import type { SpriteNode } from '#engine/nodes/sprites/SpriteNode';
import { CachedSoundFactory } from '#framework/assets/dynamic/CachedSoundFactory';
import { type AssetKey, IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import {
  DynamicAssetImageListProcessor,
  DynamicAssetImageProcessor,
  type DynamicAssetProcessorBase,
  DynamicAssetSoundProcessor,
  DynamicAssetTextProcessor,
} from '#framework/assets/dynamic/processors';
import {
  type ControlPlace,
  IUiControlFactory,
  type UiControlClass,
  type ValuesOf,
} from '../controls/IUiControlFactory';

/** The place of a value in a pack: the JSON item, its group, and the field of that group. */
type Field = readonly [assetType: string, itemGroup: string, assetName: string];
type Apply<C extends UiControlClass, T> = (control: InstanceType<C>, value: T) => void;

/** Creates a control only when its dynamic art has loaded, so that it never appears with pictures missing. */
export class DynamicAssetBuilder<C extends UiControlClass> {
  private readonly steps: [processor: DynamicAssetProcessorBase<InstanceType<C>>, field: Field][] = [];
  private assetKey: AssetKey = '';
  private fallbackAssetKey: AssetKey | undefined;

  constructor(
    private readonly type: C,
    private readonly assets: IDynamicAssetsService,
    private readonly controls: IUiControlFactory,
    private readonly sounds: CachedSoundFactory,
  ) {}

  withAssetKey(key: AssetKey) {
    this.assetKey = key;
    return this;
  }

  /** Names a second asset key, which is asked for what the first one lacks. */
  withFallbackAssetKey(key: AssetKey) {
    this.fallbackAssetKey = key;
    return this;
  }

  withImage(field: Field, apply: Apply<C, SpriteNode | undefined>) {
    return this.add(new DynamicAssetImageProcessor(this.assets, apply), field);
  }

  /** Loads a list of pictures. Each index replaces "{0}" in the field's name. */
  withImageList(
    field: Field,
    start: number,
    count: number,
    apply: Apply<C, ReadonlyMap<number, SpriteNode | undefined>>,
  ) {
    return this.add(new DynamicAssetImageListProcessor(this.assets, start, count, apply), field);
  }

  withText(field: Field, apply: Apply<C, string | undefined>) {
    return this.add(new DynamicAssetTextProcessor(this.assets, apply), field);
  }

  withSound(assetName: string, apply: Apply<C, SoundNode | undefined>) {
    return this.add(new DynamicAssetSoundProcessor(this.assets, this.sounds, apply), ['', '', assetName]);
  }

  async buildAsync(place: ControlPlace = {}, ...values: ValuesOf<C>): Promise<InstanceType<C>> {
    const control = await this.loadAsync(place, values).catch((error: unknown) => {
      for (const [processor] of this.steps) processor.discard();
      throw error;
    });
    for (const [processor] of this.steps) processor.postProcess(control);
    return control;
  }

  private add(processor: DynamicAssetProcessorBase<InstanceType<C>>, field: Field) {
    this.steps.push([processor, field]);
    return this;
  }

  private async loadAsync(place: ControlPlace, values: ValuesOf<C>) {
    const { assetKey, fallbackAssetKey = assetKey } = this;
    for (const [processor, field] of this.steps) {
      processor.setAssetsServiceDetails(assetKey, fallbackAssetKey, ...field);
    }
    await this.assets.tryPreloadAssetsAsync([assetKey], true, place.token); // else each step would ask for the pack
    await whenAll(this.steps.map(([processor]) => processor.processAsync(place.token)));
    place.token?.throwIfCancellationRequested();
    return this.controls.createAndInitializeAsync(this.type, place, ...values);
  }
}

export class DynamicAssetBuilderFactory {
  private readonly assets = inject(IDynamicAssetsService);
  private readonly controls = inject(IUiControlFactory);
  private readonly sounds = inject(CachedSoundFactory);

  create<C extends UiControlClass>(type: C, assetKey: AssetKey) {
    return new DynamicAssetBuilder(type, this.assets, this.controls, this.sounds).withAssetKey(assetKey);
  }
}
