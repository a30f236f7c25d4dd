import { fromBinary } from '@bufbuild/protobuf';
import { base64Decode } from '@bufbuild/protobuf/wire';
import { ListValueSchema, type Value, ValueSchema } from '@bufbuild/protobuf/wkt';
import { PbBytesSchema } from './generated/stream_pb';

function tryRead<T>(read: () => T): T | null {
  try {
    return read();
  } catch {
    return null;
  }
}

const decodeTexts = (values: Value[]) =>
  values.flatMap(({ kind }) => {
    const text = kind.case === 'stringValue' ? kind.value.trim() : '';
    return (text && tryRead(() => base64Decode(text))) || [];
  });

/**
 * Reads a list, which the exchange encodes in one of three ways. `ListValue` has to come first, as
 * its bytes are usually valid `PbBytes` too. In rare cases the reverse is true, but then the
 * `ListValue` contains no readable items.
 */
export function decodeTickList<T>(tick: Uint8Array, readItem: (item: Uint8Array) => T): T[] {
  /** Leaves out single items that can't be decoded. */
  const read = (items: Uint8Array[]) =>
    items.flatMap((item) => tryRead(() => [readItem(item)]) ?? []);
  const items = read(decodeTexts(tryRead(() => fromBinary(ListValueSchema, tick).values) ?? []));
  if (items.length > 0) return items;
  const packed = tryRead(() => fromBinary(PbBytesSchema, tick).data) ?? [];
  if (packed.length > 0) return read(packed);
  const kind = tryRead(() => fromBinary(ValueSchema, tick).kind);
  return kind?.case === 'listValue' ? read(decodeTexts(kind.value.values)) : [];
}
