import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipStateBase } from '#app/ui/tooltips/TooltipStateBase';
import { inject } from '#core/di/inject';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { CardPackageTypeInfo } from '#framework/api/album/CollectiblesApi';
import type { CashbackType } from '#framework/enums/CashbackType';
import { cashbackTooltip } from '../Cashback.scene';
import { variantOf } from '../variantOf';

export interface CashbackTooltipUiModel {
  readonly type: CashbackType;
  readonly balance: number;
  readonly nextLimit: number;
  readonly nextChest?: CardPackageTypeInfo;
  /** The next chest is the last one. */
  readonly isLastPayment: boolean;
  readonly isActive: boolean;
}

export class CashbackTooltipUiControl extends ui(SceneUiControlBase, cashbackTooltip) {
  private readonly patterns = { balance: this.nodes.balanceText.text, chest: this.nodes.chestText.text };

  override initializeComponents() {
    super.initializeComponents();
    this.nodes.chestText.hidden = true;
  }

  setBalance(balance: number) {
    this.nodes.balanceText.text = formatComposite(
      this.patterns.balance,
      TypeExtensions.toCommaSeparatedString(balance),
    );
  }

  setChestInfo(limit: number, chest: CardPackageTypeInfo) {
    const { chestText } = this.nodes;
    chestText.text = formatComposite(this.patterns.chest, TypeExtensions.toCommaSeparatedString(limit), chest.name);
    chestText.hidden = false;
  }

  setTooltipContent(type: CashbackType, hasNextChest: boolean, isActive: boolean) {
    const state = hasNextChest ? 'Chest' : variantOf(type);
    this.nodes.contents.postStateMachineEvent(isActive ? state : 'Over');
  }
}

/** What the teaser's tooltip says when it is pressed. */
export class CashbackTooltipController extends TooltipStateBase<CashbackTooltipUiControl> {
  private readonly controls = inject(IUiControlFactory);

  constructor(private readonly uiModel: CashbackTooltipUiModel | undefined) {
    super();
  }

  initializeSceneAsync() {
    return this.controls.createAndInitializeAsync(CashbackTooltipUiControl);
  }

  override initializeDataInTooltip(view: CashbackTooltipUiControl) {
    if (!this.uiModel) return;
    const { type, balance, nextChest, nextLimit, isLastPayment, isActive } = this.uiModel;
    view.setBalance(balance);
    if (isActive && nextChest && nextLimit > balance) view.setChestInfo(nextLimit, nextChest);
    view.setTooltipContent(type, !!nextChest && !isLastPayment, isActive);
  }

  async showStateAsync(view: CashbackTooltipUiControl) {
    view.tooltip_Show();
  }

  hideState(view: CashbackTooltipUiControl) {
    view.tooltip_Hide();
  }
}
