import { create, type DescMessage, fromJson, type JsonObject, toBinary } from '@bufbuild/protobuf';
import { PbBytesSchema } from '@/net/schema/generated/stream_pb';

/** What a frame carries in its "tick", in both forms that a stream can have. */
export interface Payload {
  json: unknown;
  binary(change: (fields: JsonObject) => JsonObject): Uint8Array;
}

const encode = (schema: DescMessage, fields: JsonObject) =>
  toBinary(schema, fromJson(schema, fields, { ignoreUnknownFields: true }));

/** One message. `fields` gives its values by the schema's names, where the JSON form has others. */
export const message = (
  schema: DescMessage,
  json: JsonObject,
  fields: () => JsonObject = () => json,
): Payload => ({ json, binary: (change) => encode(schema, change(fields())) });

export const messages = (
  schema: DescMessage,
  json: JsonObject[],
  fields: () => JsonObject[] = () => json,
): Payload => ({
  json,
  binary: (change) => {
    const data = fields().map((one) => encode(schema, change(one)));
    return toBinary(PbBytesSchema, create(PbBytesSchema, { data }));
  },
});
