import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { DAY } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { RemoveMode } from '#engine/nodes/nodeEnums';
import { Animator } from '#engine/scene/actions/Animator';
import { SnapsPopUpScreenResult } from '../data/snapsResults';
import type { SnapsAlbumPagePair } from './albumPages';
import { snapsAlbumScreen } from './SnapsAlbum.scene';

const closingTime = 300;
const foldingTime = 150;

export class SnapsAlbumScreenUiControl extends ui(PopupV3Layout<SnapsPopUpScreenResult>, snapsAlbumScreen, {
  arrowLeftButtonClicked: 'arrowLeftBtn',
  arrowRightButtonClicked: 'arrowRightBtn',
  closeButtonClicked: 'closeBtn',
  infoButtonClicked: 'infoBtn',
}) {
  override defaultResult = SnapsPopUpScreenResult.success;
  readonly albumRewardHolder = this.nodes.albumRewardHolder;
  readonly setRewardHolder = this.nodes.setRewardHolder;

  updateAlbumTitle(title: string) {
    this.nodes.titleText.text = title;
  }

  setCurrentPage({ set, leftPage, rightPage }: SnapsAlbumPagePair) {
    const { leftPageHolder, rightPageHolder, setTitleText } = this.nodes;
    setTitleText.text = set.config.title;
    leftPageHolder.setSingleChild(leftPage.rootNode, RemoveMode.Remove);
    rightPageHolder.setSingleChild(rightPage.rootNode, RemoveMode.Remove);
  }

  setArrows(hasPrevious: boolean, hasNext: boolean) {
    if (hasPrevious) this.arrowLeftBtn_Up();
    else this.arrowLeftBtn_Dis();
    if (hasNext) this.arrowRightBtn_Up();
    else this.arrowRightBtn_Dis();
  }

  async showAlbumAsync(token: CancellationToken) {
    await this.background_Intro_Async(token);
    this.buttons_Intro();
    await this.album_Intro_Async(token);
  }

  /** One page folds into the spine, and the next pair unfolds on the other side. */
  async turnPageAsync(pair: SnapsAlbumPagePair, by: -1 | 1, token: CancellationToken) {
    const { leftPageHolder, rightPageHolder } = this.nodes;
    const [leaving, coming] = by > 0 ? [rightPageHolder, leftPageHolder] : [leftPageHolder, rightPageHolder];
    await this.foldAsync(leaving, 1, 0, token);
    this.setCurrentPage(pair);
    await this.foldAsync(coming, 0, 1, token);
  }

  /** Ends with the page flat, so that the next pair finds it so. */
  private async foldAsync(page: ContainerNode, from: number, to: number, token: CancellationToken) {
    const { transformModel } = page;
    const { x } = transformModel;
    const width = page === this.nodes.leftPageHolder ? page.boundingRect.width : 0;
    const step = (share: number) => {
      transformModel.scaleX = share;
      transformModel.x = x + width * (1 - share);
    };
    step(from);
    try {
      const { linearInterpolation } = MathHelper;
      await new Animator(this.framePulse).interpolateAsync(foldingTime, from, to, step, linearInterpolation, token);
    } finally {
      step(1);
    }
  }

  updateFeatureClosingTimer(left: number) {
    const { daysText, hoursText, minutesText, secondsText } = this.nodes;
    const time = timeTexts(left, { daysFrom: 2 * DAY + 1, daysText: (days) => `${days} days` });
    if (time.showsDays) this.closingTimer_Days();
    else this.closingTimer_Hours();
    daysText.text = time.days;
    hoursText.text = time.hours;
    minutesText.text = time.minutes;
    secondsText.text = time.seconds;
  }

  /** Shrinks towards the place that the album was opened from. */
  async closeToDestinationAsync(destination: IPoint, token: CancellationToken) {
    const { transformModel } = this.rootNode;
    const { x, y } = transformModel;
    const parent = this.rootNode.parent as ContainerNode;
    const to = parent.calculateWorldToLocal(destination);
    const step = (share: number) => {
      transformModel.setScale(1 - share, 1 - share);
      transformModel.setPosition(x + (to.x - x) * share, y + (to.y - y) * share);
    };
    await new Animator(this.framePulse).interpolateAsync(
      closingTime,
      0,
      1,
      step,
      MathHelper.linearInterpolation,
      token,
    );
  }
}
