import type { NodesOf } from '#app/ui/controls/ui';
import { createList } from '#app/ui/lists/createList';
import type { DataViewBinding, ListItem, ListItemControl } from '#app/ui/lists/DataViewBinding';
import { SimpleListModel } from '#app/ui/lists/listModels';
import type { TableNode } from '#engine/nodes/controls/table/TableNode';
import type { SceneContract } from '#engine/scene/contract';
import type { leaderboardNodes, placeNodes } from './leaderboardNodes';

type NodesIn<N extends SceneContract['nodes'][string]> = NodesOf<SceneContract<{ readonly one: N }>>;

export interface LeaderboardSettings<T extends object, V extends ListItemControl> {
  readonly binding: DataViewBinding<T, V>;
  /** The height of a usual row. One of another height is measured when it comes into sight. */
  readonly rowHeight: number;
  /** Whether the entry is the player's own. */
  readonly isOwn: (entry: T) => boolean;
}

/**
 * The list of a leaderboard. While the player's own row is out of sight, a copy of it stands at the edge of the list
 * behind which it lies.
 */
export class Leaderboard<T extends object, V extends ListItemControl> {
  readonly list: TableNode<T, ListItem<V>>;
  private ownPlace = -1;
  private ownRow: ListItem<V> | undefined;
  private ownKind: unknown;

  constructor(
    private readonly nodes: NodesIn<ReturnType<typeof leaderboardNodes>>,
    private readonly settings: LeaderboardSettings<T, V>,
  ) {
    const { listHolder, listScrollBar } = nodes;
    this.list = createList(settings.binding, listHolder.boundingRect);
    this.list.defaultRowHeight = settings.rowHeight;
    this.list.verticalBar = listScrollBar;
    const failure = 'An exception occurred while scrolling the leaderboard';
    this.list.scroll.add(this.checkStickyPositionBehaviour, this, failure);
    listHolder.addChild(this.list);
  }

  /** Shows these entries in their order. The list stays where the player has scrolled it. */
  show(entries: readonly T[]) {
    const { contentOffset } = this.list;
    this.list.dataModel = new SimpleListModel(entries);
    this.list.contentOffset = contentOffset;
    this.ownPlace = entries.findIndex(this.settings.isOwn);
    this.fillOwnRow(entries[this.ownPlace]);
    this.checkStickyPositionBehaviour();
    this.checkScrollBarVisibility();
  }

  checkStickyPositionBehaviour() {
    const { stickStates, stickyHolder } = this.nodes;
    const rows = this.list.currentVisibleItems;
    const isSeen = this.ownPlace < 0 || rows.some(({ index }) => index.row === this.ownPlace);
    const isAbove = !isSeen && rows.length > 0 && this.ownPlace < rows[0]!.index.row;
    if (this.ownRow) {
      this.ownRow.control.rootNode.transformModel.y = isAbove
        ? 0
        : stickyHolder.boundingRect.height - this.settings.rowHeight;
    }
    stickStates.postStateMachineEvent(isSeen ? 'Default' : isAbove ? 'TopShow' : 'BottomShow');
  }

  checkScrollBarVisibility() {
    const isNeeded = this.list.contentSize.height > this.nodes.listHolder.boundingRect.height;
    this.nodes.scrollBarStates.postStateMachineEvent(isNeeded ? 'ShowScrollBar' : 'Init');
  }

  private fillOwnRow(own: T | undefined) {
    const { binding } = this.settings;
    if (!own || own.constructor !== this.ownKind) {
      this.ownRow?.control.dispose();
      this.ownRow = own && binding.createScrollItem(own);
      this.ownKind = own?.constructor;
      if (this.ownRow) this.nodes.stickyHolder.addChild(this.ownRow.control.rootNode);
    }
    if (own) binding.setData(this.ownRow!, own);
  }
}

/** Sets the `placeNodes` of a row. Place 0 stands for none, and who gets no reward has no medal. */
export function showPlace(nodes: NodesIn<typeof placeNodes>, place: number, isRewarded = true) {
  const medals = ['GoldPosition', 'SilverPosition', 'BronzePosition'] as const;
  nodes.placeText.text = place ? String(place) : '-';
  nodes.positionMachine.postStateMachineEvent((isRewarded && medals[place - 1]) || 'UserPosition');
}
