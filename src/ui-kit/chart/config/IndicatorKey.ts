import { type Codec, listOf, name, orDefault } from './codec';

/** Two keys with one id are the same, whatever their labels say. */
export interface IndicatorKey {
  readonly id: string;
  readonly label: string;
}

/** Stored as "ma:ma": the id and the label. */
export const indicatorKey: Codec<IndicatorKey> = {
  read(value) {
    const [id, label = id] = name.read(value).split(':');
    return id ? { id, label: label ?? id } : { id: 'unknown', label: 'unknown' };
  },
  write: ({ id, label }) => `${id}:${label}`,
};

export const isSameKey = (one: IndicatorKey, other: IndicatorKey) => one.id === other.id;

const keys = listOf(indicatorKey);

/** In the order in which they were chosen. */
export const indicatorKeys = orDefault<readonly IndicatorKey[]>([], {
  read: (value) =>
    keys.read(value).filter(({ id }, at, all) => all.findIndex((key) => key.id === id) === at),
  write: keys.write,
});
