import type { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { type ISize, Size } from '#engine/graphics/math/Size';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { DefaultScrollToBehavior } from '#engine/nodes/controls/scrolling/ScrollToBehavior';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { type PalaceBuildingUiControl, PalaceCloudsUiControl } from './PalaceBuildingUiControl';

const scrollToDuration = 700;

export class PalaceSectionsIntRange {
  constructor(
    /** The lowest level. */
    readonly from: number,
    readonly to: number,
  ) {}

  fit(min: number, max: number) {
    return new PalaceSectionsIntRange(MathHelper.clamp(this.from, min, max), MathHelper.clamp(this.to, min, max));
  }
}

/** Only the palace moves it, so that the player never loses the room between two levels. */
export class PalaceScrollAreaNode extends ScrollAreaNode {}
export class PalaceScrollToBehavior extends DefaultScrollToBehavior {}

/** Lays the levels of the building on top of each other, level 0 at the bottom, and scrolls to them. */
export class PalaceBuildingViewController {
  currentVisibleRange = new PalaceSectionsIntRange(0, -1);
  scrollNode!: PalaceScrollAreaNode;
  private oneSectionSize = Size.EMPTY;
  private scrollAreaSize = Size.EMPTY;
  private sectionsContainerSize: ISize = Size.EMPTY;
  private halfViewportHeight = 0;
  private maxContentOffset = 0;
  private topContentOffsetLimit = 0;
  private bottomContentOffsetLimit = 0;
  private readonly sectionContainers: ContainerNode[] = [];
  private clouds: PalaceCloudsUiControl | undefined;
  private scrolling: CancellationTokenSource | undefined;

  constructor(
    private readonly buildingScreen: PalaceBuildingUiControl,
    readonly sectionsCount: number,
    private readonly controls: IUiControlFactory,
  ) {
    this.initCalculatedViewParams();
    this.createAndInitAdditionalStructureElements();
  }

  initCalculatedViewParams() {
    const { buildingScreen, sectionsCount } = this;
    this.oneSectionSize = buildingScreen.getTemplateSectionSize();
    this.scrollAreaSize = buildingScreen.scrollArea.boundingRect.size;
    const { width, height } = this.oneSectionSize;
    this.sectionsContainerSize = { width, height: height * sectionsCount };
    this.halfViewportHeight = this.scrollAreaSize.height / 2;
    this.maxContentOffset = Math.max(0, this.sectionsContainerSize.height - 1);
    this.topContentOffsetLimit = 0;
    this.bottomContentOffsetLimit = Math.max(0, this.sectionsContainerSize.height - this.scrollAreaSize.height);
  }

  createAndInitAdditionalStructureElements() {
    const { sectionsContainer, scrollArea } = this.buildingScreen;
    sectionsContainer.boundingRect = Rectangle.fromSize(this.sectionsContainerSize);
    this.scrollNode = this.createScrollNode(this.scrollAreaSize, this.sectionsContainerSize, scrollToDuration);
    sectionsContainer.parent?.removeChild(sectionsContainer);
    this.scrollNode.addContent(sectionsContainer);
    this.scrollNode.drawOrder = 1;
    scrollArea.addChild(this.scrollNode);
  }

  createScrollNode(viewport: ISize, content: ISize, duration: number) {
    const node = new PalaceScrollAreaNode(this.buildingScreen.game, content);
    node.wheelSensitivity = 0.3;
    node.viewportSize = viewport;
    const behaviour = new PalaceScrollToBehavior(node.framePulse);
    behaviour.scrollToDuration = duration;
    node.scrollToBehaviour = behaviour;
    node.disabled = true;
    return node;
  }

  createSectionContainerWithAbsolutePosition(index: number): ContainerNode {
    const section = new ContainerNode(this.buildingScreen.game);
    section.boundingRect = Rectangle.fromSize(this.oneSectionSize);
    section.transformModel.setPosition(0, this.sectionOffsetOf(index));
    section.drawOrder = index;
    this.sectionContainers[index] = section;
    this.buildingScreen.sectionsContainer.addChild(section);
    return section;
  }

  getSectionContainerByLevel(level: number): ContainerNode {
    return this.sectionContainers[level] ?? this.createSectionContainerWithAbsolutePosition(level);
  }

  /** True when other levels are in sight at that offset than before. */
  checkVisibleRange(offset: number): boolean {
    const top = this.levelAt(offset);
    const bottom = this.levelAt(offset + this.scrollAreaSize.height);
    const { from, to } = this.currentVisibleRange;
    if (to === top && from === bottom) return false;
    this.currentVisibleRange = new PalaceSectionsIntRange(bottom, top).fit(0, this.sectionsCount - 1);
    return true;
  }

  /** The offset of the content with that level in the middle. */
  contentOffsetOf(level: number): number {
    const middle = this.sectionOffsetOf(level) + this.oneSectionSize.height / 2;
    const offset = Math.min(middle - this.halfViewportHeight, this.maxContentOffset);
    return MathHelper.clamp(offset, this.topContentOffsetLimit, this.bottomContentOffsetLimit);
  }

  scrollToBlockWithoutAnimation(level: number) {
    this.scrollNode.contentOffset = { x: 0, y: this.contentOffsetOf(level) };
  }

  /** A new scroll ends the one before. */
  async scrollToOffsetAsync(offset: number, token: CancellationToken) {
    this.scrolling?.cancel();
    using scrolling = CancellationTokenSource.createLinkedTokenSource(token);
    this.scrolling = scrolling;
    this.scrollNode.scrollTo({ x: 0, y: offset });
    await GameTimer.wait(scrollToDuration, this.buildingScreen.framePulse, scrolling.token);
  }

  /** Makes the clouds that hide the building on long ways. */
  async renderCloudsAsync(token: CancellationToken) {
    const { cloudsHolder: parent } = this.buildingScreen.nodes;
    this.clouds ??= await this.controls.createAndInitializeAsync(PalaceCloudsUiControl, { parent, token });
  }

  async showCloudsAsync(isShown: boolean, token: CancellationToken) {
    if (isShown) await this.clouds?.cloudStates_Show_Async(token);
    else await this.clouds?.cloudStates_Hide_Async(token);
  }

  private sectionOffsetOf(index: number) {
    return (this.sectionsCount - 1 - index) * this.oneSectionSize.height;
  }

  private levelAt(offset: number) {
    return this.sectionsCount - 1 - Math.floor(offset / this.oneSectionSize.height);
  }
}
