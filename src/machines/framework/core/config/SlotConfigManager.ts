import { inject } from '#core/di/inject';
import { FormatException, InvalidOperationException, messageOf } from '#core/errors';
import type { RecordClass } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { ContentException } from '#engine/content/ContentException';
import type { ContentNode } from '#engine/content/folders/ContentNode';
import { IContentNodeProvider } from '#engine/content/IContentNodeProvider';
import { TextResource } from '#engine/content/TextResource';
import type { IConfigSection } from '../../reels/data/reelStrips';
import { GameConfigFile, readGameConfig } from './configFiles';
import type { IGameConfig } from './GameConfig';
import { DefaultResourceNameConvention } from './resourceConventions';

/** Marks a record that is filled from the machine's "custom_config.json". Absent keys keep their defaults. */
export interface IMachineConfigSection {}

const CUSTOM_CONFIG = 'custom_config.json';

/** Loads the configuration files of a machine. */
export class SlotConfigManager {
  private readonly folders = inject(IContentNodeProvider);
  private readonly loads = new Map<number, Promise<readonly IGameConfig[]>>();
  private readonly customConfigs = new Map<number, unknown>();

  /** Resolves with one configuration for each reel engine. All callers share one load. */
  getConfig(slotId: number): Promise<readonly IGameConfig[]> {
    if (!this.loads.has(slotId)) this.loads.set(slotId, this.loadAsync(slotId));
    return this.loads.get(slotId)!;
  }

  /** The file holds the fields of all of the machine's records side by side. `getConfig` must have ended. */
  loadCustomConfig<T extends object>(type: RecordClass<T>, machineId: number): T {
    const data = this.customConfigs.get(machineId);
    if (!data) throw new InvalidOperationException(`The configuration of machine ${machineId} is not loaded`);
    // A section whose keys have other names than its fields reads itself.
    const section = new type() as T & Partial<IConfigSection>;
    if (!section.load) return mapper.read(type, data) as T;
    section.load(data);
    return section;
  }

  private async loadAsync(slotId: number) {
    const packageName = new DefaultResourceNameConvention().getCommonMachinePackageName(slotId);
    const folder = await this.folders.getAsync(`${packageName}/slot`);
    const references = await readAsync(folder, 'game_config.json', (data) => {
      const file = mapper.read(GameConfigFile, data);
      if (!file.references.length) throw new FormatException('it names no reel engine');
      return file.references;
    });
    const custom = folder.locate(CUSTOM_CONFIG) && (await readAsync(folder, CUSTOM_CONFIG, (data) => data));
    this.customConfigs.set(slotId, custom ?? {});
    return Promise.all(references.map((name) => readAsync(folder, name, readGameConfig)));
  }
}
export { SlotConfigManager as ISlotConfigManager };

async function readAsync<T>(folder: ContentNode, name: string, read: (data: unknown) => T): Promise<T> {
  const file = await folder.contentManager.loadByNameAsync(TextResource, name);
  try {
    if (!file) throw new FormatException('it is missing');
    return read(JSON.parse(file.text));
  } catch (error) {
    throw new ContentException(`Could not read '${folder.path}/${name}': ${messageOf(error)}`, { cause: error });
  }
}
