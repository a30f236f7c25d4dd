const HEAD = 8;
const TAIL = 4;

/** Both ends stand out: by them people compare addresses. */
export function AddressText({ text }: { readonly text: string }) {
  const ends = text.length >= HEAD + TAIL;
  return (
    <bdi dir="ltr" className="wrap-anywhere block text-14">
      <b>{ends ? text.slice(0, HEAD) : text}</b>
      {ends && text.slice(HEAD, -TAIL)}
      {ends && <b>{text.slice(-TAIL)}</b>}
    </bdi>
  );
}
