import { create, fromBinary, fromJson, type JsonValue, toBinary } from '@bufbuild/protobuf';
import { base64Encode } from '@bufbuild/protobuf/wire';
import { ListValueSchema, ValueSchema } from '@bufbuild/protobuf/wkt';
import { expect, it } from 'vitest';
import { decodeTickList } from './decodeTickList';
import { DealSchema, PbBytesSchema } from './generated/stream_pb';

const deal = (price: string) =>
  toBinary(DealSchema, create(DealSchema, { id: 5n, ts: '1', side: 'buy', vol: '1', price }));
const text = (price: string) => base64Encode(deal(price));
const list = (schema: typeof ValueSchema | typeof ListValueSchema, items: JsonValue) =>
  toBinary(schema, fromJson(schema, items));

const mixed = [`${text('1')}\n`, 4, '', 'no message', text('2')];

it.each([
  [
    'packed bytes',
    toBinary(PbBytesSchema, create(PbBytesSchema, { data: [deal('1'), deal('2')] })),
  ],
  ['a `ListValue`', list(ListValueSchema, mixed)],
  ['a `Value` that contains a list', list(ValueSchema, mixed)],
])('reads the items of a list that is sent as %s', (_, tick) => {
  const prices = decodeTickList(tick, (item) => fromBinary(DealSchema, item).price);
  expect(prices).toEqual(['1', '2']);
});

it('reads a packed deal whose bytes are also a valid list value', () => {
  const fields = { id: 42171n, ts: '1798410911876', side: 'buy', vol: '1', price: '0.84' };
  const data = [toBinary(DealSchema, create(DealSchema, fields))];
  const tick = toBinary(PbBytesSchema, create(PbBytesSchema, { data }));
  expect(fromBinary(ListValueSchema, tick).values).not.toEqual([]);
  expect(decodeTickList(tick, (item) => fromBinary(DealSchema, item).price)).toEqual(['0.84']);
});

it.each([[[]], [[255, 255]]])('returns no items for %j', (bytes) => {
  expect(decodeTickList(new Uint8Array(bytes), () => 'item')).toEqual([]);
});
