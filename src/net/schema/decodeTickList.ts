import { fromBinary } from '@bufbuild/protobuf';
import { base64Decode } from '@bufbuild/protobuf/wire';
import { ListValueSchema, type Value, ValueSchema } from '@bufbuild/protobuf/wkt';
import { PbBytesSchema } from './generated/stream_pb';

function attempt<T>(read: () => T): T | null {
  try {
    return read();
  } catch {
    return null;
  }
}

const textsIn = (values: Value[]) =>
  values.flatMap(({ kind }) => {
    const text = kind.case === 'stringValue' ? kind.value.trim() : '';
    return (text && attempt(() => base64Decode(text))) || [];
  });

/**
 * The exchange packs lists in three ways. The order matters: `PbBytes` would take a `ListValue` for its own.
 * Now and then it is the other way round, too, but then there are no texts that hold anything.
 */
export function decodeTickList<T>(tick: Uint8Array, readItem: (item: Uint8Array) => T): T[] {
  /** Items that don't decode are left out, each on its own. */
  const read = (items: Uint8Array[]) =>
    items.flatMap((item) => attempt(() => [readItem(item)]) ?? []);
  const plain = read(textsIn(attempt(() => fromBinary(ListValueSchema, tick).values) ?? []));
  if (plain.length > 0) return plain;
  const packed = attempt(() => fromBinary(PbBytesSchema, tick).data) ?? [];
  if (packed.length > 0) return read(packed);
  const kind = attempt(() => fromBinary(ValueSchema, tick).kind);
  return kind?.case === 'listValue' ? read(textsIn(kind.value.values)) : [];
}
