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
 * The exchange packs lists in three ways. The order matters: `PbBytes` would take a `ListValue` for
 * its own, while `ListValue` refuses what `PbBytes` holds.
 */
function encodedItems(tick: Uint8Array): Uint8Array[] {
  const plain = attempt(() => fromBinary(ListValueSchema, tick).values) ?? [];
  if (plain.length > 0) return textsIn(plain);
  const packed = attempt(() => fromBinary(PbBytesSchema, tick).data) ?? [];
  if (packed.length > 0) return packed;
  const kind = attempt(() => fromBinary(ValueSchema, tick).kind);
  return kind?.case === 'listValue' ? textsIn(kind.value.values) : [];
}

/** Items that don't decode are left out, each on its own. */
export const decodeTickList = <T>(tick: Uint8Array, readItem: (item: Uint8Array) => T): T[] =>
  encodedItems(tick).flatMap((item) => attempt(() => [readItem(item)]) ?? []);
