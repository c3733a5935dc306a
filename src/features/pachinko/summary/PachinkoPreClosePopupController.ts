import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PlayType } from '#framework/api/miniGames/pachinkoRecords';
import { PachinkoValueView } from '../board/PachinkoValueView';
import { IPachinkoDataProvider, type PachinkoGameConfiguration } from '../data/PachinkoDataProvider';
import { PachinkoSubStageErrorHandler } from '../data/pachinkoServices';
import { pachinkoPreClose, pachinkoRedropTable } from '../Pachinko.scene';

/** The best that a bought drop can win. */
export class PachinkoRedropTableUiControl extends ui(SceneUiControlBase, pachinkoRedropTable) {
  readonly tableItems: ReadonlyMap<'jackpot' | 'pocket', PachinkoValueView> = new Map([
    ['jackpot', new PachinkoValueView(undefined, this.nodes.jackpotText)],
    ['pocket', new PachinkoValueView(undefined, this.nodes.pocketText)],
  ]);
}

export class PachinkoPreClosePopup extends ui(PopupV3Layout<boolean>, pachinkoPreClose, {
  noClicked: 'noBtn',
  buyClicked: 'buyBtn',
}) {
  override defaultResult = false;

  setPrice(text: string) {
    this.nodes.priceText.text = text;
  }

  setLines(...lines: readonly string[]) {
    this.nodes.linesText.text = lines.join('\n');
  }
}

/** Offers another drop to a player who leaves. It ends with true when the player takes it. */
export class PachinkoPreClosePopupController extends popup({
  view: PachinkoPreClosePopup,
  errors: PachinkoSubStageErrorHandler,
}) {
  private readonly dataProvider = inject(IPachinkoDataProvider);

  constructor(
    private readonly price: string,
    private readonly configuration: PachinkoGameConfiguration,
    private readonly reason: string,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, configuration } = this;
    const pattern = view.nodes.linesText.text;
    const [{ maxPrize }, table] = await whenAll([
      this.dataProvider.getMaxPrizeInfoAsync(PlayType.Paid, this.disposeToken),
      this.controls.createAndInitializeAsync(PachinkoRedropTableUiControl, { parent: view.nodes.tableHolder }),
    ]);
    view.setLines(this.reason, formatComposite(pattern, TypeExtensions.toCommaSeparatedString(maxPrize)));
    view.setPrice(this.price);
    table.tableItems.get('jackpot')!.setValue(configuration.jackpot);
    const pockets = configuration.tubesDto.map(({ coinsAmount }) => coinsAmount);
    table.tableItems.get('pocket')!.setValue(Math.max(0, ...pockets));
    view.noClicked.add(() => view.close(false), this);
    view.buyClicked.add(() => view.close(true), this);
  }
}
