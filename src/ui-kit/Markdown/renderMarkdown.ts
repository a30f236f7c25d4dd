import DOMPurify from 'dompurify';
import { Marked } from 'marked';

const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const marked = new Marked({
  gfm: true,
  // Who writes line by line means lines.
  breaks: true,
  renderer: {
    // Loading one would tell its sender who reads this, and when.
    image: ({ text }) => escapeHtml(text),
    checkbox: ({ checked }) => (checked ? '☑ ' : '☐ '),
  },
});

const TAGS =
  'p br hr h1 h2 h3 h4 h5 h6 strong em b i del s code pre blockquote ul ol li table thead tbody tr th td a';

/** One object, by which the library knows that it has read it. */
const RULES = {
  ALLOWED_TAGS: TAGS.split(' '),
  ALLOWED_ATTR: ['href', 'start', 'align'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  ALLOWED_URI_REGEXP: /^https?:\/\//i,
};

/** Runs nothing and loads nothing, whatever it was written by: words, tables, and links to web pages. */
export const renderMarkdown = (text: string): string =>
  DOMPurify.sanitize(marked.parse(text, { async: false }), RULES);
