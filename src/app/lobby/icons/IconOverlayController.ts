import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { AlphaAction } from '#engine/scene/actions/AlphaAction';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { IUiControlFactory } from '../../ui/controls/IUiControlFactory';
import { IAlbumBadgeFactory, ICollectiblesIconSettings, ICraftingBadgeFactory } from './badges';
import { IconOverlay, type IOverlayHolder } from './IconOverlay';
import { IGameIconRemoteController } from './IGameIconRemoteController';
import { IconOverlayUiControl, LockOverlayUiControl } from './overlayControls';

const fadeTime = 200;

/** Builds what stands on an icon. An overlay that cannot be built is left out. */
export class IconOverlayController {
  private readonly controls = inject(IUiControlFactory);
  private readonly craftingBadges = inject.optional(ICraftingBadgeFactory);
  private readonly albumBadges = inject.optional(IAlbumBadgeFactory);
  private readonly collectiblesSettings = inject.optional(ICollectiblesIconSettings);
  private readonly remoteIcons = inject.optional(IGameIconRemoteController);
  private readonly errors = inject(IFeaturesErrorsEventStream);
  private lockNode: AbstractNode | undefined;

  async addOverlayAsync(holder: IOverlayHolder, overlay: IconOverlay, fadesIn = false, token?: CancellationToken) {
    const node = await this.createAsync(overlay, token).catch(() => undefined);
    if (!node || token?.isCancellationRequested) return node?.dispose();
    holder.addOverlay(overlay, node);
    if (fadesIn) {
      await ActionExtensions.startActionSafeAsync(node, new AlphaAction(node.transformModel, 0, 1, fadeTime));
    }
  }

  addLoadingOverlayAsync(holder: IOverlayHolder, fadesIn = false, token?: CancellationToken) {
    return this.addOverlayAsync(holder, IconOverlay.Loading, fadesIn, token);
  }

  async showLockAnimationAsync(holder: IOverlayHolder, level: number, token?: CancellationToken) {
    this.lockNode?.dispose();
    const lock = await this.controls.createAndInitializeAsync(LockOverlayUiControl, { token });
    this.lockNode = lock.rootNode;
    holder.removeOverlay(IconOverlay.LockTitle);
    holder.addOverlay(IconOverlay.LockTitle, lock.rootNode);
    if (!lock.isDisposed) lock.show(level);
  }

  /** The machine's own art, where there is any to be had. */
  async getMachineIconAsync(machineId: number, token?: CancellationToken): Promise<AbstractNode | undefined> {
    try {
      return await this.remoteIcons?.getMachineIcon(machineId, token);
    } catch (error) {
      if (isCanceled(error)) return undefined;
      this.errors.logFeatureError(GameErrorsEventType.Lobby, `Could not load the icon of machine ${machineId}`, error);
      return undefined;
    }
  }

  private async createAsync(overlay: IconOverlay, token?: CancellationToken): Promise<AbstractNode | undefined> {
    if (overlay === this.collectiblesSettings?.iconOverlay) return this.albumBadges?.createAsync(token);
    if (overlay === IconOverlay.Crafting) return this.craftingBadges?.createAsync(token);
    const type = overlay === IconOverlay.LockTitle ? LockOverlayUiControl : IconOverlayUiControl;
    return (await this.controls.createAndInitializeAsync(type, { token }, IconOverlay[overlay])).rootNode;
  }
}

// Big icons and those of the fourth seasonal room have the ordinary overlays, unless a feature registers its own.
export const IBigIconOverlayController = service<IconOverlayController>('IBigIconOverlayController');
export const IXmas4OverlayController = service<IconOverlayController>('IXmas4OverlayController');
