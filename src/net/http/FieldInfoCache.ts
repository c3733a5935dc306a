import { type Field, fieldsOf, type RecordClass } from '#core/records/fields';

export class FieldInfoCache {
  /** The fields of a record class, or of a record's class; the same list each time. */
  static getFields(source: RecordClass | object): readonly Field[] {
    return fieldsOf((typeof source === 'function' ? source : source.constructor) as RecordClass);
  }
}
