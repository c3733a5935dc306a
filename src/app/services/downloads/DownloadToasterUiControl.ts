import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { downloadToaster } from './DownloadToaster.scene';

export class DownloadToasterUiControl extends ui(SceneUiControlBase, downloadToaster) {
  setResourcesSize(bytes: number) {
    this.nodes.resourcesSize.text = `Downloading ${Math.max(bytes / 1e6, 0.1).toFixed(1)} MB`;
  }
}
