import { type Link, linkParts } from './linkParts';

interface LinkTextProps {
  /** The whole sentence, such as "I agree to the Terms and the Privacy Policy". */
  text: string;
  /** Its words that are tapped, in their order. */
  links: readonly Link[];
}

export function LinkText({ text, links }: LinkTextProps) {
  return linkParts(text, links).map((part) =>
    part.onClick ? (
      <button
        key={part.start}
        type="button"
        onClick={part.onClick}
        className="inline rounded-xs text-start font-medium text-accent"
      >
        {part.text}
      </button>
    ) : (
      part.text
    ),
  );
}
