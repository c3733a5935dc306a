import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { WidgetUiControlBase } from '../../common/sidebar/WidgetUiControlBase';
import { tournamentToaster, tournamentWidget } from './TournamentWidget.scene';

export class TournamentWidgetUiControl extends ui(WidgetUiControlBase, tournamentWidget) {}
export class TournamentToasterUiControl extends ui(SceneUiControlBase, tournamentToaster, {
  howToClicked: 'howToBtn',
  openClicked: 'openBtn',
}) {}
