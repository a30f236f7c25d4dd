/** Every answer of the exchange has this shape. */
export const envelope = (code: string, msg: string, data: unknown) => ({
  code,
  msg,
  succ: code === '0',
  data,
});
