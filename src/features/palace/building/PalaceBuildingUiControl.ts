import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { Size } from '#engine/graphics/math/Size';
import { palaceBuilding, palaceClouds } from './PalaceBuilding.scene';

/** The window onto the building. */
export class PalaceBuildingUiControl extends ui(SceneUiControlBase, palaceBuilding) {
  get sectionsContainer() {
    return this.nodes.sectionsContainer;
  }

  get scrollArea() {
    return this.nodes.scrollArea;
  }

  getTemplateSectionSize(): Size {
    return this.nodes.templateSection.boundingRect.size;
  }
}

export class PalaceCloudsUiControl extends ui(SceneUiControlBase, palaceClouds) {}
