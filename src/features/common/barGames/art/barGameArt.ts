import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { Game } from '#engine/scene/Game';
import { featureArt, optional, texts } from '#framework/assets/FeatureArt';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import type { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** The names that the art of each bar game has; a game may have more. */
export enum BarGameAssetName {
  LOGO = 'LOGO',
  PICK = 'PICK',
  WIDGET_LABEL = 'WIDGET_LABEL',
  WIDGET_FULL_LABEL = 'WIDGET_FULL_LABEL',
}

/**
 * The pictures and texts of a bar game, for its widget and its screens. Each user gets a provider of its own, and
 * disposes it: `class MazeDynamicResourceProvider extends barGameArt(DynamicAssetKey.Maze) {}`
 */
export const barGameArt = (key: DynamicAssetKey) =>
  class extends featureArt({ key }, { readEntriesAsync: optional(texts((id: number) => `Art_Assets_${id}`)) }) {
    readonly spriteLoader = inject(ILoadImageHelper);
    readonly spriteGame = inject(Game);
    entries: ReadonlyMap<string, string> = new Map();

    /** Resolves to false when the art is missing. */
    async initializeAsync(assetId: number, token?: CancellationToken) {
      const entries = await this.readEntriesAsync(assetId, token);
      this.entries = entries ?? this.entries;
      return !!entries;
    }

    async getWidgetAssetsAsync(assetId: number, token: CancellationToken) {
      if (!(await this.initializeAsync(assetId, token))) return undefined;
      return {
        widgetProfileImageUrl: this.getTextAssetByName(BarGameAssetName.LOGO),
        toasterLogoImageUrl: this.getTextAssetByName(BarGameAssetName.LOGO),
        mainButtonSmallImageUrl: this.getTextAssetByName(BarGameAssetName.PICK),
        toasterLabelText: this.getTextAssetByName(BarGameAssetName.WIDGET_LABEL),
        toasterFullLabelText: this.getTextAssetByName(BarGameAssetName.WIDGET_FULL_LABEL),
      };
    }

    /** For a picture this is its address. */
    getTextAssetByName(name: string) {
      return this.entries.get(name) ?? '';
    }

    /** Returns a square node at once, in which the picture appears when it has loaded. */
    getImageNodeByAssetName(name: string, side: number) {
      const node = new ContainerNode(this.spriteGame);
      node.boundingRect = Rectangle.fromSize({ width: side, height: side });
      const loading = this.spriteLoader.loadImageAsync(node, this.getTextAssetByName(name));
      runAndForget(loading, this, `Could not load ${name}`);
      return node;
    }

    override dispose() {
      this.spriteLoader.dispose();
      super.dispose();
    }
  };
