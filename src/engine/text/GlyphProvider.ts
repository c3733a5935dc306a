import { Signal } from '#core/signals/Signal';
import type { AbstractGlyphMap } from './AbstractGlyphMap';
import type { GlyphLayoutParameters } from './glyphTools';

export enum GlyphDirtyFlags {
  None = 0,
  /** The glyphs have to be looked up again. */
  Text = 1,
  Layout = 2,
  All = 3,
}

/** Lays a text out when it is asked for, and only after the text, the font or a parameter has changed. */
export abstract class GlyphProvider<P extends GlyphLayoutParameters = GlyphLayoutParameters> {
  readonly changed = new Signal();
  readonly glyphMapChanged = new Signal();
  protected _text = '';
  protected _glyphMap?: AbstractGlyphMap;
  private _dirtyFlags = GlyphDirtyFlags.All;

  constructor(protected readonly _parameters: P) {}

  get text() {
    return this._text;
  }

  set text(text: string) {
    if (text === this._text) return;
    this._text = text;
    this.invalidate();
  }

  get glyphMap() {
    return this._glyphMap;
  }

  set glyphMap(glyphMap: AbstractGlyphMap | undefined) {
    if (glyphMap === this._glyphMap) return;
    this._glyphMap?.changed.remove(this.invalidate, this);
    this._glyphMap = glyphMap;
    glyphMap?.changed.add(this.invalidate, this);
    this.glyphMapChanged.emit();
    this.invalidate();
  }

  get parameters(): Readonly<P> {
    return this._parameters;
  }

  setParameter<K extends keyof P>(name: K, value: P[K]) {
    if (this._parameters[name] === value) return;
    this._parameters[name] = value;
    this.invalidate(GlyphDirtyFlags.Layout);
  }

  protected takeDirtyFlags() {
    const flags = this._dirtyFlags;
    this._dirtyFlags = GlyphDirtyFlags.None;
    return flags;
  }

  private invalidate(flags = GlyphDirtyFlags.All) {
    this._dirtyFlags |= flags;
    this.changed.emit();
  }
}
