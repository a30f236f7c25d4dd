import { create, type DescMessage, fromJson, type JsonObject, toBinary } from '@bufbuild/protobuf';
import { PbBytesSchema } from '@/net/schema/generated/stream_pb';

/** Content of a frame (`tick`), for JSON and for binary streams. */
export interface Payload {
  json: unknown;
  /** Encodes the content after `change` has modified the fields of each message. */
  binary(change: (fields: JsonObject) => JsonObject): Uint8Array;
}

const encode = (schema: DescMessage, fields: JsonObject) =>
  toBinary(schema, fromJson(schema, fields, { ignoreUnknownFields: true }));

/**
 * Creates a payload with a single message. `fields` returns the values with the names of the
 * schema, if those differ from the JSON names.
 */
export const messagePayload = (
  schema: DescMessage,
  json: JsonObject,
  fields: () => JsonObject = () => json,
): Payload => ({ json, binary: (change) => encode(schema, change(fields())) });

export const messageListPayload = (
  schema: DescMessage,
  json: JsonObject[],
  fields: () => JsonObject[] = () => json,
): Payload => ({
  json,
  binary: (change) => {
    const data = fields().map((message) => encode(schema, change(message)));
    return toBinary(PbBytesSchema, create(PbBytesSchema, { data }));
  },
});
