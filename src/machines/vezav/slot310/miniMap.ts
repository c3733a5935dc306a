import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { whenAll } from '#core/tasks/tasks';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import * as kit from '../../kit';
import { Slot310MapReloader } from './map';
import { ITileMapDataProvider, type TileMapModel } from './mapData';
import {
  finalRowScene,
  miniMapCharacterScene,
  miniMapPathScene,
  miniMapPrizeScene,
  miniMapScene,
  miniMapSize,
  slot310Scene,
} from './Slot310.scene';
import { Slot310TileMapConfig } from './Slot310Config';

// The whole map in a popup

const miniMapLog = new Logger('Slot310MiniMapPopupController');

export class MiniMapSizeData {
  constructor(
    readonly tileWidth = 0,
    readonly tileHeight = 0,
    readonly tileMapHeight = 0,
  ) {}
}

export class Slot310MiniMapCharacterControl extends ui(SceneUiControlBase, miniMapCharacterScene) {}
export class Slot310MiniMapPathControl extends ui(SceneUiControlBase, miniMapPathScene) {}
export class Slot310MiniMapPrizeControl extends ui(SceneUiControlBase, miniMapPrizeScene) {}

export class Slot310MiniMapPopup extends ui(kit.UntypedPopupLayout, miniMapScene) {
  readonly contentBounds = { width: miniMapSize[0], height: miniMapSize[1] };
}

export class Slot310MiniMapItemFactory {
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly config = inject(Slot310TileMapConfig);

  async createPrizeAsync(
    holder: ContainerNode,
    position: IPoint,
    size: MiniMapSizeData,
    prizeId: number,
    token: CancellationToken,
  ) {
    const name = this.config.miniMapPrizeNameById.get(prizeId)!;
    const prize = await this.controls.createAndInitializeAsync(Slot310MiniMapPrizeControl, {
      token,
      pathValues: [name],
    });
    prize.nodes.kind.postStateMachineEvent(name);
    this.place(prize, holder, position, size);
  }

  async createCharacterAsync(holder: ContainerNode, position: IPoint, size: MiniMapSizeData, token: CancellationToken) {
    const character = await this.controls.createAndInitializeAsync(Slot310MiniMapCharacterControl, { token });
    this.place(character, holder, position, size);
  }

  async createStepAsync(holder: ContainerNode, position: IPoint, size: MiniMapSizeData, token: CancellationToken) {
    const step = await this.controls.createAndInitializeAsync(Slot310MiniMapPathControl, {
      token,
      pathValues: ['step'],
    });
    this.place(step, holder, position, size);
  }

  private place({ rootNode }: SceneUiControlBase, holder: ContainerNode, { x, y }: IPoint, size: MiniMapSizeData) {
    rootNode.transformModel.setPosition(x * size.tileWidth, y * size.tileHeight);
    holder.addChild(rootNode);
  }
}

export class Slot310MiniMapPopupController extends kit.FeaturePopup<Slot310MiniMapPopup> {
  protected override readonly closingType = kit.PopupClosingStructureType.ButtonClose;
  private readonly itemFactory = inject(Slot310MiniMapItemFactory);
  private readonly tileMapConfig = inject(Slot310TileMapConfig);
  private sizeData = new MiniMapSizeData();

  constructor(private readonly mapModel: TileMapModel) {
    super(Slot310MiniMapPopup);
  }

  protected override async onInitializeAsync() {
    const start = performance.now();
    await super.onInitializeAsync();
    try {
      this.setMiniMapData(this.view.contentBounds);
      await this.fillContentAsync(this.view, this.disposeToken);
      await this.createFullPathAsync(this.view.nodes.tileHolder, this.disposeToken);
      const elapsed = Math.round(performance.now() - start);
      miniMapLog.info(`Slot310MiniMapPopupController. Profiling mini map creating: ${elapsed} milliseconds`);
    } catch (error) {
      if (isCanceled(error)) throw error;
      miniMapLog.error('The mini map could not be filled', error);
    }
  }

  protected customizePopup() {}

  setMiniMapData({ width, height }: Slot310MiniMapPopup['contentBounds']) {
    const { miniMapTileWidthNumber, miniMapTileHeightNumber, walkingHeight } = this.tileMapConfig;
    const tileHeight = Math.trunc(height / miniMapTileHeightNumber);
    this.sizeData = new MiniMapSizeData(
      Math.trunc(width / miniMapTileWidthNumber),
      tileHeight,
      tileHeight * walkingHeight,
    );
  }

  async fillContentAsync({ nodes }: Slot310MiniMapPopup, token: CancellationToken) {
    const { mapModel, tileMapConfig: config, sizeData } = this;
    const prizes = [...config.miniMapPrizeNameById.keys()].flatMap((prizeId) =>
      mapModel
        .getNoVisitedTileIndexesByPrizeId(prizeId)
        .map((tile) =>
          this.itemFactory.createPrizeAsync(
            nodes.itemHolder,
            config.convertToMiniMapCoordinate(tile),
            sizeData,
            prizeId,
            token,
          ),
        ),
    );
    const position = config.convertToMiniMapCoordinate(mapModel.currentPosition);
    await whenAll([...prizes, this.itemFactory.createCharacterAsync(nodes.characterHoled, position, sizeData, token)]);
  }

  /** Marks where the figure has stopped. */
  private async createFullPathAsync(holder: ContainerNode, token: CancellationToken) {
    const visited = this.mapModel.tiles.filter(({ timesVisited }) => timesVisited);
    await whenAll(
      visited.map(({ position }) =>
        this.itemFactory.createStepAsync(
          holder,
          this.tileMapConfig.convertToMiniMapCoordinate(position),
          this.sizeData,
          token,
        ),
      ),
    );
  }
}

export class MiniMapEventsPopupIsOpened {}
export class MiniMapEventsPopupIsClosed {}

export interface ISlot310MapPopupLauncher {
  showAsync(model: TileMapModel, token: CancellationToken): Promise<void>;
}
export class Slot310MiniMapPopupLauncher implements ISlot310MapPopupLauncher {
  private readonly openPopupManager = inject(kit.ISlotPopupManager);
  private readonly eventAggregator = inject(IEventAggregator);

  async showAsync(model: TileMapModel, token: CancellationToken) {
    this.eventAggregator.sendMessage(new MiniMapEventsPopupIsOpened());
    try {
      const order = {
        type: BlockingActionCommandType.MachineFreeSpinsStartPopup,
        source: BlockingActionSource.AsyncPopup,
        token,
      };
      await this.openPopupManager.openPopupAsync(order, Slot310MiniMapPopupController, model);
    } finally {
      this.eventAggregator.sendMessage(new MiniMapEventsPopupIsClosed());
    }
  }
}

/** The button rests during a spin. */
export class Slot310MiniMapButtonController extends kit.SlotComponentBase {
  private readonly launcher = inject(Slot310MiniMapPopupLauncher);
  private readonly data = inject(ITileMapDataProvider);
  private readonly nodes = kit.slotNodes(slot310Scene);
  private readonly press = new LockWithCancellation();

  override subscribe() {
    const { mini_map_btn: button } = this.nodes;
    button.clicked.add(this.openAsync, this, 'Could not show the map');
    this.gameStateMachine.makeRequest.entering.add(() => (button.disabled = true), this);
    this.gameStateMachine.idle.entering.add(() => (button.disabled = false), this);
  }

  private async openAsync() {
    using _ = this.press.firstOnly();
    const { token } = this.machineEnvironment.cancellationTokenSource;
    await this.launcher.showAsync(this.data.getTileMapModel(), token);
  }
}

// The end of the map

export class Slot310FinalRowPopup extends ui(kit.UntypedPopupLayout, finalRowScene) {
  override get toldWin() {
    return this.shownWin;
  }
}
export class Slot310FinalRowPopupController extends kit.FeaturePopup<Slot310FinalRowPopup> {
  private readonly data = inject(ITileMapDataProvider);

  constructor() {
    super(Slot310FinalRowPopup);
  }

  protected customizePopup(popup: Slot310FinalRowPopup) {
    popup.setWin(this.data.getTileMapWithMovement().result.prizeInfo.coins ?? 0);
  }
}

export interface IFinalRowController {
  showPopupAndResetMapAsync(token: CancellationToken): Promise<void>;
}
export class Slot310FinalRowController implements IFinalRowController {
  private readonly popups = inject(kit.ISlotPopupManager);
  private readonly reloader = inject(Slot310MapReloader);

  async showPopupAndResetMapAsync(token: CancellationToken) {
    const order = { type: BlockingActionCommandType.MachinePopup, source: BlockingActionSource.AsyncPopup, token };
    await this.popups.openPopupAsync(order, Slot310FinalRowPopupController);
    await this.reloader.reloadAsync(token);
  }
}

export class Slot310FinalRowWorker implements kit.IWorker {
  private readonly finalRowController = inject(Slot310FinalRowController);
  private readonly spinStopFooter = inject(kit.ISpinStopFooter);

  async doWorkAsync(token: CancellationToken) {
    this.spinStopFooter.toBusySpin();
    try {
      await this.finalRowController.showPopupAndResetMapAsync(token);
    } finally {
      this.spinStopFooter.toIdleSpin();
    }
  }
}
