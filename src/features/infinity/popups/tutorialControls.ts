import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { arrangeInRow } from '../../common/rewards/icons/placeInRow';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { TutorialAssets } from '../board/infinityArt';
import { InfinityChallengeTutorialPageProvider } from './InfinityChallengeTutorialPageProvider';
import { infinityTutorial, spiritsFirstPage, spiritsPageItem, tutorialPageItem } from './InfinityPopups.scene';

export class TutorialPageItemUiControl extends ui(SceneUiControlBase, tutorialPageItem) {
  private readonly assets = this.owns(new TutorialAssets());

  constructor(
    rootNode: ContainerNode,
    private readonly page: number,
  ) {
    super(rootNode);
  }

  override async onInitialize() {
    await this.assets.loadAsync();
    const { imageHolder, pageText } = this.nodes;
    const picture = this.assets.pictureOf(this.page);
    if (picture) {
      arrangeInRow(imageHolder, [picture], 0);
      imageHolder.addChild(picture);
    }
    pageText.text = this.assets.textOf(this.page) ?? '';
  }
}
export class MysticalSpiritsTutorialFirstPageItemUiControl extends ui(SceneUiControlBase, spiritsFirstPage) {
  showChest(icon: AbstractNode | undefined) {
    if (!icon) return;
    arrangeInRow(this.nodes.rewardHolder, [icon], 0);
    this.nodes.rewardHolder.addChild(icon);
  }
}
export class MysticalSpiritsTutorialPageItemUiControl extends ui(SceneUiControlBase, spiritsPageItem) {}

class InfinityTutorial extends ui(PopupV3Layout, infinityTutorial) {}
/** Explains the game that is on. */
export class InfinityTutorialController extends howToPlay({ view: InfinityTutorial, pages: 0 }) {
  private readonly pages = new InfinityChallengeTutorialPageProvider();
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  constructor(private readonly prize: SkuRewards | undefined) {
    super();
  }

  override get maxPages() {
    return this.pages.pagesCount;
  }

  protected override async onInitializeAsync() {
    const skuId = this.prize?.existingRewards.at(-1);
    const icon = this.prize && skuId !== undefined && (await this.icons.getIconAsync(skuId, this.prize));
    // The pages of most boards have no place for it.
    if (icon) this.pages.setChestInfo(this.owns(icon).rootNode);
    await super.onInitializeAsync();
  }

  protected override createPageAsync(page: number) {
    return this.pages.getPageAsync(page);
  }
}
