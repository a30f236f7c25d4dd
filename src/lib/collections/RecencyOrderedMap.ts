/** Iterates in the order of the last writes: writing a key again moves it to the end. */
export class RecencyOrderedMap<K, V> extends Map<K, V> {
  override set(key: K, value: V): this {
    this.delete(key);
    return super.set(key, value);
  }
}
