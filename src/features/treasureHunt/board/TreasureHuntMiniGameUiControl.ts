import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { Animator } from '#engine/scene/actions/Animator';
import { formatComposite } from '#engine/text/numericPattern';
import type { GuardianHealthDto } from '#framework/api/miniGames/monsterGames';
import { flyBetweenAsync } from '../../common/barGames/board/flyBetween';
import { treasureHuntMiniGame } from './TreasureHuntGuardian.scene';

const heroHitTime = 300;
const walkthroughPages = 3;

/** The fight with a guardian. His bar shows the damage that he has taken. */
export class TreasureHuntMiniGameUiControl extends ui(SceneUiControlBase, treasureHuntMiniGame) {
  readonly onScreenTouched = this.nodes.screenBtn.clicked;
  readonly onHitAction = new Signal();
  private readonly animator = this.owns(new Animator(this.framePulse));
  private readonly healthPattern = this.nodes.healthText.text;
  private readonly autoSpinPattern = this.nodes.autoSpinText.text;
  private monster: ControlNode<'Stand' | 'Hit' | 'OuterHit' | 'Defeated'> = this.nodes.octopus;
  private damage = 0;
  private totalHealth = 0;
  private walkthroughStep = 0;

  /** Each guardian has a look of his own. */
  initializeMonstersState({ id, health, totalHealth }: GuardianHealthDto) {
    const { octopus, ogre, gorilla } = this.nodes;
    const monsters = [octopus, ogre, gorilla];
    this.monster = monsters[id % monsters.length] ?? octopus;
    this.monster.postStateMachineEvent('Stand');
    this.totalHealth = totalHealth;
    this.setDamage(totalHealth - health);
  }
  async doShotsAsync(shotCount: number, damage: number, isDefeated: boolean, token: CancellationToken) {
    for (let shot = 1; shot <= shotCount; shot++) {
      await this.hitAsync(damage / shotCount, token);
    }
    if (isDefeated) await this.monster.postStateMachineEventAsync('Defeated', token);
    else this.monster.postStateMachineEvent('Stand');
  }

  /** Turns to the next page of the walkthrough. The last one stays until it is hidden. */
  showNextStep() {
    this.walkthroughStep++;
    if (this.walkthroughStep > walkthroughPages) return;
    this.nodes.walkthrough.postStateMachineEvent(`Page${this.walkthroughStep}` as 'Page1');
    if (this.walkthroughStep === walkthroughPages) this.nextBtn_Dis();
  }
  showAutoSpin(seconds: number) {
    this.nodes.autoSpinText.text = formatComposite(this.autoSpinPattern, seconds);
    this.autoSpin_On();
  }

  private async hitAsync(damage: number, token: CancellationToken) {
    await whenAll([this.hero_Shoot_Async(token), this.flyAsync(token)]);
    this.hero_Stand();
    this.onHitAction.emit();
    await whenAll([this.monster.postStateMachineEventAsync('Hit', token), this.decreaseHealthAsync(damage, token)]);
  }
  private async flyAsync(token: CancellationToken) {
    const { hero, shot } = this.nodes;
    this.shot_Fly();
    const flight = { from: hero, to: this.monster, duration: heroHitTime, height: 40 };
    await flyBetweenAsync(this.animator, shot, flight, token);
    this.shot_Hide();
  }
  private decreaseHealthAsync(amount: number, token: CancellationToken) {
    const move = (damage: number) => this.setDamage(damage);
    const { damage } = this;
    return this.animator.interpolateAsync(
      heroHitTime,
      damage,
      damage + amount,
      move,
      MathHelper.linearInterpolation,
      token,
    );
  }
  private setDamage(damage: number) {
    this.damage = damage;
    this.nodes.healthBar.numeric.value = this.totalHealth > 0 ? damage / this.totalHealth : 0;
    this.nodes.healthText.text = formatComposite(this.healthPattern, Math.round(damage), this.totalHealth);
  }
}
