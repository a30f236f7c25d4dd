const BEGINNING = 8;
const END = 4;

/** Emphasises the first and last characters, by which users compare addresses. */
export function AddressText({ text }: { readonly text: string }) {
  const ends = text.length >= BEGINNING + END;
  return (
    <bdi dir="ltr" className="wrap-anywhere block text-14">
      <b>{ends ? text.slice(0, BEGINNING) : text}</b>
      {ends && text.slice(BEGINNING, -END)}
      {ends && <b className="whitespace-nowrap">{text.slice(-END)}</b>}
    </bdi>
  );
}
