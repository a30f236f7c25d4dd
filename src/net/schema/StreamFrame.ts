/**
 * Message of a stream. In every transport format, it has the field names of the JSON format:
 * "channel", "tick" (the content), "ts", and "eventResp" in the response to a subscription.
 */
export type StreamFrame = Readonly<Record<string, unknown>>;

/** Returns null if the data isn't a frame. Never throws. */
export type FrameDecoder = (data: unknown) => StreamFrame | null;
