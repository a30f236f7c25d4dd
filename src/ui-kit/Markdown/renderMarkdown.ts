import DOMPurify from 'dompurify';
import { Marked } from 'marked';

const escapeHtml = (text: string) =>
  text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

const marked = new Marked({
  gfm: true,
  // Keeps single line breaks, which Markdown would ignore. Authors who type them mean them.
  breaks: true,
  renderer: {
    // Shows only the description. Loading an image would tell its server who reads the text, and
    // when.
    image: ({ text }) => escapeHtml(text),
    checkbox: ({ checked }) => (checked ? '☑ ' : '☐ '),
  },
});

const ALLOWED_TAGS =
  'p br hr h1 h2 h3 h4 h5 h6 strong em b i del s code pre blockquote ul ol li table thead tbody tr th td a';

/** Always the same object, so that the library parses it only once. */
const SANITIZER_OPTIONS = {
  ALLOWED_TAGS: ALLOWED_TAGS.split(' '),
  ALLOWED_ATTR: ['href', 'start', 'align'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  ALLOWED_URI_REGEXP: /^https?:\/\//i,
};

/**
 * Converts Markdown from any source to safe HTML: text, tables and links to web pages. Runs no
 * scripts and loads nothing.
 */
export const renderMarkdown = (text: string): string =>
  DOMPurify.sanitize(marked.parse(text, { async: false }), SANITIZER_OPTIONS);
