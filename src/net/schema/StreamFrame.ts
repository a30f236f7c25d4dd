/**
 * What a stream delivers, with the names of the JSON form in whatever form it travelled: "channel",
 * "tick" (the content), "ts", and "eventResp" on the answer to a subscription.
 */
export type StreamFrame = Readonly<Record<string, unknown>>;

/** Answers null for what isn't a frame; it never throws. */
export type FrameDecoder = (data: unknown) => StreamFrame | null;
