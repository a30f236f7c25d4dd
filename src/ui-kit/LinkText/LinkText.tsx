import { type LinkPart, linkParts } from './linkParts';

interface LinkTextProps {
  /** The whole sentence, such as "I agree to the Terms and the Privacy Policy". */
  text: string;
  /** Its words that are tapped, in their order. */
  links: readonly LinkPart[];
}

export function LinkText({ text, links }: LinkTextProps) {
  let place = 0;
  return linkParts(text, links).map((part) => {
    if (typeof part === 'string') return part;
    place += 1;
    return (
      <button
        key={`${part.text} ${place}`}
        type="button"
        onClick={part.onClick}
        className="inline font-medium text-accent focus-visible:underline"
      >
        {part.text}
      </button>
    );
  });
}
