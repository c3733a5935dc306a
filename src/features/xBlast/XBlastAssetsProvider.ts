import { inject } from '#core/di/inject';
import { list } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget, whenAll } from '#core/tasks/tasks';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { Game } from '#engine/scene/Game';
import { featureArt, items, optional, texts } from '#framework/assets/FeatureArt';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** The names of the texts and pictures in a board's art. */
export enum XBlastGameAssetName {
  OUT_OF_PICKS_LINE_1 = 'OUT_OF_PICKS_LINE_1',
  OUT_OF_PICKS_LINE_2 = 'OUT_OF_PICKS_LINE_2',
  OUT_OF_PICKS_LINE_3 = 'OUT_OF_PICKS_LINE_3',
  OUT_OF_PICKS_LINE_1_PP = 'OUT_OF_PICKS_LINE_1_PP',
  OUT_OF_PICKS_LINE_2_PP = 'OUT_OF_PICKS_LINE_2_PP',
  GO_NEXT_CYCLE_LINE_1 = 'GO_NEXT_CYCLE_LINE_1',
  GO_NEXT_CYCLE_LINE_2 = 'GO_NEXT_CYCLE_LINE_2',
  GO_NEXT_BOARD_LINE_1 = 'GO_NEXT_BOARD_LINE_1',
  GO_NEXT_BOARD_LINE_2 = 'GO_NEXT_BOARD_LINE_2',
  WELCOME_LINE_1 = 'WELCOME_LINE_1',
  WELCOME_LINE_2 = 'WELCOME_LINE_2',
  WIDGET_LABEL = 'WIDGET_LABEL',
  WIDGET_FULL_LABEL = 'WIDGET_FULL_LABEL',
  LOGO = 'LOGO',
  PICK = 'PICK',
}

class XBlastCover {
  coverName = '';
}
class XBlastTutorialPage {
  imageName = '';
  text = '';
}
class XBlastConfig {
  covers = list(XBlastCover, []);
  tutorialPages = list(XBlastTutorialPage, []);
}

/** The art of one board. Each user gets a provider of its own, and disposes it. */
export class XBlastAssetsProvider extends featureArt(
  { key: DynamicAssetKey.Rush },
  {
    readConfigAsync: optional(items((id: number) => `Art_Config_${id}`, XBlastConfig)),
    readEntriesAsync: optional(texts((id: number) => `Art_Assets_${id}`)),
  },
) {
  private readonly spriteLoader = inject(ILoadImageHelper);
  private readonly spriteGame = inject(Game);
  private config = new XBlastConfig();
  private entries: ReadonlyMap<string, string> = new Map();

  /** Resolves to false when the art is missing or has no cover. */
  async initializeAsync(assetId: number, token?: CancellationToken) {
    const [config, entries] = await whenAll([
      this.readConfigAsync(assetId, token),
      this.readEntriesAsync(assetId, token),
    ]);
    if (!config?.covers.length || !entries) return false;
    this.config = config;
    this.entries = entries;
    return true;
  }

  async getWidgetAssetsAsync(assetId: number, token: CancellationToken) {
    if (!(await this.initializeAsync(assetId, token))) return undefined;
    const entry = (name: XBlastGameAssetName) => this.getTextAssetByName(name);
    return {
      widgetProfileImageUrl: entry(XBlastGameAssetName.LOGO),
      toasterLogoImageUrl: entry(XBlastGameAssetName.LOGO),
      mainButtonSmallImageUrl: entry(XBlastGameAssetName.PICK),
      toasterLabelText: entry(XBlastGameAssetName.WIDGET_LABEL),
      toasterFullLabelText: entry(XBlastGameAssetName.WIDGET_FULL_LABEL),
    };
  }

  getConfigs() {
    return this.config;
  }

  preloadSprites(names: readonly string[]) {
    return this.spriteLoader.tryCacheImages(names.map((name) => this.getTextAssetByName(name)));
  }

  /** For a picture this is its address. */
  getTextAssetByName(name: string) {
    return this.entries.get(name) ?? '';
  }

  /** Returns a square node at once, in which the picture appears when it has loaded. */
  getImageNodeByAssetName(name: string, side: number) {
    const node = new ContainerNode(this.spriteGame);
    node.boundingRect = Rectangle.fromSize({ width: side, height: side });
    runAndForget(this.spriteLoader.loadImageAsync(node, this.getTextAssetByName(name)), this, `Could not load ${name}`);
    return node;
  }

  override dispose() {
    this.spriteLoader.dispose();
    super.dispose();
  }
}
export { XBlastAssetsProvider as IXBlastAssetsProvider };
