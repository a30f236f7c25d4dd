const START_LENGTH = 8;
const END_LENGTH = 4;

/** Emphasises the first and last characters, by which users compare addresses. */
export function AddressText({ text }: { readonly text: string }) {
  const isLong = text.length >= START_LENGTH + END_LENGTH;
  return (
    <bdi dir="ltr" className="wrap-anywhere block text-14">
      <b>{isLong ? text.slice(0, START_LENGTH) : text}</b>
      {isLong && text.slice(START_LENGTH, -END_LENGTH)}
      {isLong && <b className="whitespace-nowrap">{text.slice(-END_LENGTH)}</b>}
    </bdi>
  );
}
