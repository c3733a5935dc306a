import { Signal } from '#core/signals/Signal';
import { formatComposite } from './numericPattern';

/** A text and the form in which it is shown: put into its format, or replaced by the watermark while it is empty. */
export class FormattedTextLine {
  readonly textChanged = new Signal<[text: string]>();
  readonly visualTextChanged = new Signal<[text: string]>();
  private _text = '';
  private _visualText = '';
  private _format = '{0}';
  private _watermark = '';
  private _number = 0;
  private _maxLength = 0;
  private _enableFormatter = false;
  private showsNumber = false;
  private proposesText = false;

  static create<T extends FormattedTextLine>(Line: new () => T): T {
    const line = new Line();
    line.enableFormatter = true;
    return line;
  }

  get text() {
    return this._text;
  }

  set text(text: string) {
    this.showsNumber = false;
    this.change(text);
  }

  /** The number last shown. Setting it replaces the text, and a pattern in the format ("{0:#,0}") applies to it. */
  get number() {
    return this._number;
  }

  set number(number: number) {
    this._number = number;
    this.showsNumber = true;
    this.change(String(number));
  }

  get visualText() {
    return this._visualText;
  }

  get format() {
    return this._format;
  }

  set format(format: string) {
    this._format = format;
    this.updateVisualText();
  }

  get enableFormatter() {
    return this._enableFormatter;
  }

  set enableFormatter(enable: boolean) {
    this._enableFormatter = enable;
    this.updateVisualText();
  }

  get watermark() {
    return this._watermark;
  }

  set watermark(watermark: string) {
    this._watermark = watermark;
    this.proposesText = false;
    this.updateVisualText();
  }

  /** Whether the watermark is a text that the player may keep. */
  get isProposing() {
    return this.proposesText && !this._text;
  }

  /** 0 allows any length. */
  get maxLength() {
    return this._maxLength;
  }

  set maxLength(length: number) {
    this._maxLength = length;
    this.change(this._text);
  }

  /** Shows a text that holds until the player types another. */
  propose(text: string) {
    this.text = '';
    this.watermark = this.cutToLength(text);
    this.proposesText = true;
  }

  private change(wanted: string) {
    const text = this.cutToLength(wanted);
    const isNew = text !== this._text;
    this._text = text;
    this.updateVisualText();
    if (isNew) this.textChanged.emit(text);
  }

  private cutToLength(text: string) {
    if (this._maxLength <= 0 || text.length <= this._maxLength) return text;
    // Half of a surrogate pair is no character.
    return text.slice(0, this._maxLength).replace(/[\ud800-\udbff]$/, '');
  }

  private updateVisualText() {
    const visualText = this._text ? this.formatted() : this._watermark;
    if (visualText === this._visualText) return;
    this._visualText = visualText;
    this.visualTextChanged.emit(visualText);
  }

  private formatted() {
    if (!this._enableFormatter || this._format === '{0}') return this._text;
    return formatComposite(this._format, this.showsNumber ? this._number : this._text);
  }
}
