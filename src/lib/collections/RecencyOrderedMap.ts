/** Map that is ordered by the last write: setting an existing key moves it to the end. */
export class RecencyOrderedMap<K, V> extends Map<K, V> {
  override set(key: K, value: V): this {
    this.delete(key);
    return super.set(key, value);
  }
}
