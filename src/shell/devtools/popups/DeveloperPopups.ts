import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { createList } from '#app/ui/lists/createList';
import { DataViewBinding, type ListItemControl } from '#app/ui/lists/DataViewBinding';
import { SimpleListModel } from '#app/ui/lists/listModels';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { AbsoluteTopViewContextController } from '#app/ui/showing/AbsoluteTopViewContextController';
import { inject } from '#core/di/inject';
import { developerPopup, developerRow } from './Developer.scene';

type OnChange = (state: boolean) => unknown;

/** One row of a developer popup: a label, and at most one control. */
export class ServicePopupRow {
  caption: string | undefined;
  action: (() => unknown) | undefined;

  constructor(readonly label: string) {}

  addButton(caption: string, action: () => unknown) {
    this.caption = caption;
    this.action = action;
  }

  /** The words say what the box shows when it is checked and when it is not. */
  addCheckBox(words: readonly [checked: string, unchecked: string], state: boolean, onChange: OnChange) {
    this.addButton(words[state ? 0 : 1], () => {
      this.addCheckBox(words, !state, onChange);
      return onChange(!state);
    });
  }

  addSliderCheckBox(state: boolean, onChange: OnChange) {
    this.addCheckBox(['On', 'Off'], state, onChange);
  }
}

/** Collects the rows of one developer popup. */
export class ServicePopupLayoutBuilder {
  readonly rows: ServicePopupRow[] = [];

  constructor(readonly close: () => void) {}

  addText(label: string): ServicePopupRow {
    const row = new ServicePopupRow(label);
    this.rows.push(row);
    return row;
  }
}

export class DeveloperListPopup extends ui(PopupV3Layout, developerPopup, { closeClicked: 'closeBtn' }) {
  override initializeComponents() {
    this.closeClicked.add(this.dismiss, this);
  }

  showList<T, V extends ListItemControl>(title: string, binding: DataViewBinding<T, V>, entries: readonly T[]) {
    const { titleText, rowsHolder } = this.nodes;
    titleText.text = title;
    rowsHolder.addChild(createList(binding, rowsHolder.boundingRect, new SimpleListModel(entries)));
  }
}

export class DeveloperRowUiControl extends ui(SceneUiControlBase, developerRow) {
  private row!: ServicePopupRow;

  override initializeComponents() {
    this.nodes.actionBtn.clicked.add(this.onClicked, this, 'A developer command failed');
  }

  setRow(row: ServicePopupRow) {
    this.row = row;
    this.nodes.labelText.text = row.label;
    this.nodes.captionText.text = row.caption ?? '';
    this.nodes.actionBtn.visible = !!row.action;
  }

  private onClicked() {
    const running = this.row.action?.();
    this.setRow(this.row);
    return running;
  }
}

class RowsBinding extends DataViewBinding<ServicePopupRow, DeveloperRowUiControl> {
  protected createSceneItem() {
    return this.controls.createAndInitialize(DeveloperRowUiControl);
  }

  protected setDataOverride(control: DeveloperRowUiControl, row: ServicePopupRow) {
    control.setRow(row);
  }
}

/** Shows the developer popups above everything else. Each is a title over a list of rows. */
export class DeveloperPopups {
  private readonly controls = inject(IUiControlFactory);
  private readonly topContext = inject(AbsoluteTopViewContextController);
  private readonly createBinding = inject.factory(RowsBinding);

  /** Resolves when the popup is closed. */
  async showAsync(title: string, fill: (layout: ServicePopupLayoutBuilder) => unknown) {
    using popup = await this.controls.createAndInitializeAsync(DeveloperListPopup);
    const layout = new ServicePopupLayoutBuilder(() => popup.dismiss());
    await fill(layout);
    popup.showList(title, this.createBinding(), layout.rows);
    await this.topContext.showTopAbsoluteV3Async(popup);
  }
}
