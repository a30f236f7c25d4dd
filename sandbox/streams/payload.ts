import {
  create,
  type DescMessage,
  fromJson,
  type JsonValue,
  type MessageInitShape,
  toBinary,
} from '@bufbuild/protobuf';
import { PbBytesSchema } from '@/net/schema/generated/stream_pb';

/** What a frame carries in its "tick", in both forms that a stream can have. */
export interface Payload {
  json: unknown;
  binary(): Uint8Array;
}

/** A payload whose two forms have the same field names: those of the schema. */
export const sameFields = (schema: DescMessage, json: JsonValue): Payload => ({
  json,
  binary: () => toBinary(schema, fromJson(schema, json, { ignoreUnknownFields: true })),
});

export const single = <Schema extends DescMessage>(
  schema: Schema,
  json: unknown,
  fields: () => MessageInitShape<Schema>,
): Payload => ({ json, binary: () => toBinary(schema, create(schema, fields())) });

export const list = <Schema extends DescMessage>(
  schema: Schema,
  json: readonly unknown[],
  elements: () => readonly MessageInitShape<Schema>[],
): Payload => ({
  json,
  binary: () => {
    const data = elements().map((fields) => toBinary(schema, create(schema, fields)));
    return toBinary(PbBytesSchema, create(PbBytesSchema, { data }));
  },
});
