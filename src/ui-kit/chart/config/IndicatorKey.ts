import { type Codec, listOf, orDefault, string } from './codec';

/** Identifies an indicator. Keys with the same `id` are equal, even if their labels differ. */
export interface IndicatorKey {
  readonly id: string;
  readonly label: string;
}

/** Stored as `id:label`, for example `ma:ma`. */
export const indicatorKeyCodec: Codec<IndicatorKey> = {
  read(value) {
    const [id, label = id] = string.read(value).split(':');
    return id ? { id, label: label ?? id } : { id: 'unknown', label: 'unknown' };
  },
  write: ({ id, label }) => `${id}:${label}`,
};

export const isSameKey = (one: IndicatorKey, other: IndicatorKey) => one.id === other.id;

const keyListCodec = listOf(indicatorKeyCodec);

/** Selected indicators, in the order in which the user has added them. */
export const indicatorKeysCodec = orDefault<readonly IndicatorKey[]>([], {
  read: (value) =>
    keyListCodec
      .read(value)
      .filter(({ id }, index, all) => all.findIndex((key) => key.id === id) === index),
  write: keyListCodec.write,
});
