import { type Link, splitAtLinks } from './splitAtLinks';

interface LinkTextProps {
  /** The whole sentence, such as "I agree to the Terms and the Privacy Policy". */
  text: string;
  /** Links in the sentence, in the order in which they appear. */
  links: readonly Link[];
}

export function LinkText({ text, links }: LinkTextProps) {
  return splitAtLinks(text, links).map((part) =>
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
