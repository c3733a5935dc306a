import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { BonusStateControllerBase } from '../../bonus/common/BonusStateControllerBase';
import * as kit from '../../kit';
import { dropsIn } from './harvest';
import { marketScene } from './Slot925.scene';

/** What each card grows, in the order of the cards. */
const crops = [kit.FarmCurrencyType.Eggplant, kit.FarmCurrencyType.Corn, kit.FarmCurrencyType.Tomato];
const flightTimePerPixel = 1.2;

export class Slot925MarketControl extends ui(SceneUiControlBase, marketScene) {
  readonly cardClicked = new Signal<[id: number]>();
  private readonly cards = this.rootNode
    .findAllByPattern('card_{0}', ButtonNode)
    .map((node) => new kit.FarmCardItemView(node));
  private readonly basket = new kit.FarmCropItemView(kit.requiredNode(this.rootNode, ControlNode, 'basket'));
  private readonly stock = new kit.FarmCurrencyCounters(kit.requiredNode(this.rootNode, ContainerNode, 'header'));
  private readonly drops = new kit.FeatureCountView(kit.requiredNode(this.rootNode, ControlNode, 'drops'));
  private readonly total = new kit.FeatureAmountView(kit.requiredNode(this.rootNode, ControlNode, 'fly_target'));
  private readonly gifts = new kit.GiftFlyAnimationBuilder(this.rootNode, this.game, {
    freeSpins: { giftFlyingSpeedMultiplier: flightTimePerPixel },
  });
  private readonly updates = new kit.FeatureUpdateActionBuilder();
  private readonly shop = new kit.FeatureShopState();

  override initializeComponents() {
    this.nodes.gift.visible = false;
    for (const [id, { itemScene }] of this.cards.entries())
      (itemScene as ButtonNode).clicked.add(() => this.cardClicked.emit(id), this);
  }

  /** Shows the shop as it is, without a motion. */
  show(model: kit.FeatureShopModel, total: number) {
    this.total.setFeatureAmount(total);
    this.update(model);
  }
  /** What was bought since lands in the basket, and its money flies to the total. */
  async showPurchaseAsync(model: kit.FeatureShopModel, total: number, token: CancellationToken) {
    const transitions = new kit.FeatureShopTransitions<kit.FeatureShopItem>();
    transitions.landingModels = model.featureModels.filter(
      ({ id }) => !this.shop.featureModels.some((one) => one.id === id),
    );
    this.update(model);
    await this.playAsync(this.drops.getWinAction(), token);
    const { gift, fly_holder } = this.nodes;
    for (const { id } of transitions.landingModels) {
      const from = fly_holder.calculateWorldToLocal(this.cards[id]!.flyHolder.getWorldCenterPosition());
      gift.visible = true;
      await this.playAsync(this.gifts.build(gift, from), token);
      gift.visible = false;
    }
    await this.playAsync(
      this.updates.getUpdateAction(this.total, 'update', () => this.total.setFeatureAmount(total)),
      token,
    );
  }
  fillBasket() {
    this.basket.setIdleStateName('won');
    this.basket.startIdleState();
  }
  lock() {
    for (const { itemScene } of this.cards) (itemScene as ButtonNode).disabled = true;
  }

  private update(model: kit.FeatureShopModel) {
    this.shop.update(model);
    const { currentCurrencyValue, featureModels } = this.shop;
    this.drops.setCount(currentCurrencyValue);
    this.basket.priceText.text = String(model.cardModels.length);
    for (const { id, price } of [...model.cardModels, ...featureModels]) {
      const card = this.cards[id]!;
      const isSold = featureModels.some((one) => one.id === id);
      card.priceText.text = String((card.price = price));
      card.setItemCardSideHidden(isSold);
      (card.itemScene as ButtonNode).disabled = isSold || price > currentCurrencyValue;
      this.stock.setItemQuantity(crops[id]!, isSold ? 1 : 0);
    }
  }
  private playAsync(action: Parameters<typeof ActionExtensions.startActionAsync>[1], token: CancellationToken) {
    return ActionExtensions.startActionAsync(this.framePulse, action, token);
  }
}

class Slot925MarketStateController extends BonusStateControllerBase {
  protected readonly answerType = kit.BonusLevelResponse;

  get shop() {
    const { values, userChoices, levelAmount } = this.response;
    const items = values.map((price, id) => new kit.FeatureShopItem(price, crops[id], id));
    return Object.assign(new kit.FeatureShopModel(), {
      currencyValue: levelAmount,
      cardModels: items.filter(({ id }) => !userChoices.includes(id)),
      featureModels: items.filter(({ id }) => userChoices.includes(id)),
    });
  }
}

/** Sells cards until the drops are spent or the basket is full. */
export class Slot925MarketProcessor implements kit.IInGameProcessor {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly state = inject(Slot925MarketStateController);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly winBox = inject(kit.ITotalWinController);
  private readonly token = this.environment.cancellationTokenSource.token;
  private readonly sounds = new kit.WalkingFeatureSounds(this.environment.slotScene);
  private market!: Slot925MarketControl;

  async startAsync() {
    const { controls, environment, state, token } = this;
    await state.startAsync(token);
    const parent = kit.requiredNode(environment.slotScene, ContainerNode, 'market_holder');
    this.market = await controls.createAndInitializeAsync(Slot925MarketControl, { parent, token });
    this.market.show(state.shop, state.bonusWinSum);
    this.sounds.playFeatureStartSound();
    await this.market.rootNode.postStateMachineEventAsync('Show', token);
  }
  async processNextAsync() {
    const { market, state, token } = this;
    while (!state.isGameOver) {
      const id = await waitForAsync(market.cardClicked, token);
      market.lock();
      await state.playAsync(id, token);
      this.sounds.playMoveSound();
      await market.showPurchaseAsync(state.shop, state.bonusWinSum, token);
      this.sounds.playCollisionSound();
    }
  }
  async endAsync() {
    dropsIn(this.responses.current)[0] = this.state.shop.currencyValue;
    this.market.fillBasket();
    this.winBox.startDigitAnimation(this.state.totalWin);
    await GameTimer.wait(1500, this.environment.game.framePulse, this.token);
    await this.market.rootNode.postStateMachineEventAsync('Hide', this.token);
    this.market.dispose();
  }
}
