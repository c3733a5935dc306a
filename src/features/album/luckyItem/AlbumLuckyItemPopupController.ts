import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { InvalidOperationException } from '#core/errors';
import { whenAll, guardAsync } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { OpenAlbumPageEvent, AlbumPage } from '../../common/album/albumMessages';
import type { LuckyItemCardMessage } from '../albumEvents';
import { StarStoreBalance } from '../albumHooks';
import { AlbumPopup } from '../cards/AlbumCards';
import { type AlbumCardUiControl, cardSize, coinsText } from '../cards/cardControls';
import { countAsync } from '../cards/countAsync';
import { IStarBalanceInfoProvider } from '../data/albumServices';
import { luckyItemRewardPopup } from './LuckyItem.scene';

const cardScale = 1.4;

/** Shows a card enlarged, in the place of what the holder had. */
export function showLargeCard({ rootNode }: AlbumCardUiControl, holder: ContainerNode) {
  const { x, y, width, height } = holder.boundingRect;
  holder.removeAllChildren();
  rootNode.transformModel.scale = { x: cardScale, y: cardScale };
  rootNode.transformModel.setPosition(
    x + (width - cardScale * cardSize.width) / 2,
    y + (height - cardScale * cardSize.height) / 2,
  );
  holder.addChild(rootNode);
}

export class AlbumLuckyItemPopupUiControl extends ui(PopupV3Layout, luckyItemRewardPopup, {
  mainButtonClicked: 'mainBtn',
}) {
  setStarBalance(stars: number) {
    this.nodes.sparesTxt.text = coinsText(Math.round(stars));
  }
}

/** Shows the card that a lucky item gave, and counts the stars up. */
export class AlbumLuckyItemPopupController extends AlbumPopup<AlbumLuckyItemPopupUiControl> {
  private readonly starBalance = inject(IStarBalanceInfoProvider);
  private stars = new StarStoreBalance();

  constructor(private readonly card: LuckyItemCardMessage) {
    super(AlbumLuckyItemPopupUiControl);
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    view.mainButtonClicked.add(
      this.onMainButtonClicked,
      this,
      'Something went wrong on Main button click from lucky item reward popup',
    );
    view.nodes.closeBtn.clicked.add(view.dismiss, view);
    view.onOpened.add(this.runSparesAnimation, this);
    await whenAll([this.initCardUiControlAsync(), this.initializeStarInfoAsync()]);
  }

  private runSparesAnimation() {
    const { view, stopToken } = this;
    const { starBalanceOld, starBalanceNew } = this.stars;
    const counting = countAsync(
      view,
      900,
      starBalanceOld,
      starBalanceNew,
      (stars) => view.setStarBalance(stars),
      stopToken,
    );
    this.runAndForget(counting, 'Could not count the stars');
  }

  private async initCardUiControlAsync() {
    const [info] = await this.data.getCollectedCardsInfo(this.card.cardList?.slice(0, 1) ?? []);
    if (!info) throw new InvalidOperationException('Could not get card data for album lucky item popup');
    info.isNew ||= !!this.card.newCardList?.includes(info.cardId);
    const [card] = await this.cards.createAllAsync([info], this.disposeToken);
    showLargeCard(card!, this.view.nodes.cardContainer);
  }

  private async initializeStarInfoAsync() {
    this.stars =
      (await guardAsync(this, 'Could not read the stars', () => this.starBalance.getStarBalanceInfoAsync())) ??
      this.stars;
    this.view.setStarBalance(this.stars.starBalanceOld);
  }

  private onMainButtonClicked() {
    this.events.sendMessage(new OpenAlbumPageEvent(AlbumPage.MainPage, BlockingActionSource.UserClick));
    this.view.dismiss();
  }
}
