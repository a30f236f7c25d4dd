/** Parsed message: plain text, variables, and forms to choose from. */
type MessagePart = string | VariablePart | ChoicePart;
export type Message = readonly MessagePart[];

interface VariablePart {
  variable: string;
}

export interface ChoicePart {
  variable: string;
  kind: 'plural' | 'select';
  forms: ReadonlyMap<string, Message>;
}

/**
 * The sticky flag `y` lets these patterns match only exactly at `lastIndex`, which `match` sets
 * before each use. Without it, they would skip ahead to a later brace.
 */
const VARIABLE = /\{\s*([A-Za-z]\w*)\s*\}/y;
const CHOICE_START = /\{\s*([A-Za-z]\w*)\s*,\s*(plural|select)\s*,/y;
const FORM_START = /\s*(=[012]|[A-Za-z][\w-]*)\s*\{/y;
const CHOICE_END = /\s*\}/y;
/**
 * Within a form, `'{'` stands for a brace and `''` for one apostrophe. Any other apostrophe stays
 * as it is.
 */
const QUOTED = /'(?:([{}])'|('))/y;

const PLURAL_FORMS = new Set(['zero', 'one', 'two', 'few', 'many', 'other']);
const EXACT_FORMS: Readonly<Record<string, string>> = { '=0': 'zero', '=1': 'one', '=2': 'two' };

/**
 * Parses `{name}`, `{count, plural, =0{…} one{…} other{…}}` and `{kind, select, a{…} other{…}}`.
 * Any other brace is plain text, so that every string is a valid message.
 */
export function parseMessage(source: string): Message {
  return new MessageParser(source).message({ inForm: false });
}

/**
 * Reads the source from left to right with one shared `position`. `message` and `choice` call each
 * other through `forms`, so forms can contain further choices.
 */
class MessageParser {
  private position = 0;

  constructor(private readonly source: string) {}

  /** Within a form, a closing brace ends the text, and braces in quotes are plain text. */
  message({ inForm }: { readonly inForm: boolean }): Message {
    const parts: MessagePart[] = [];
    let text = '';
    while (this.position < this.source.length) {
      const char = this.source[this.position];
      if (inForm && char === '}') break;
      const part = char === '{' ? (this.variable() ?? this.choice()) : null;
      if (part) {
        if (text) parts.push(text);
        text = '';
        parts.push(part);
      } else {
        // Takes at least one character in every case, so the loop ends even when a brace starts
        // nothing valid.
        text += (inForm && this.quoted()) || this.source[this.position++];
      }
    }
    if (text) parts.push(text);
    return parts;
  }

  private variable(): VariablePart | null {
    const name = this.match(VARIABLE)?.[1];
    return name ? { variable: name } : null;
  }

  private choice(): ChoicePart | null {
    const start = this.position;
    const [, variable, kind] = this.match(CHOICE_START) ?? [];
    if (variable && (kind === 'plural' || kind === 'select')) {
      const forms = this.forms(kind);
      if (forms && this.match(CHOICE_END)) return { variable, kind, forms };
    }
    // `forms` may have read far ahead before it failed. Going back makes only the opening brace
    // plain text, and what follows is read again.
    this.position = start;
    return null;
  }

  private forms(kind: ChoicePart['kind']): ChoicePart['forms'] | null {
    const forms = new Map<string, Message>();
    const exact = new Map<string, Message>();
    for (let word = this.match(FORM_START)?.[1]; word; word = this.match(FORM_START)?.[1]) {
      const message = this.message({ inForm: true });
      // `message` stops at a closing brace or at the end of the source; at the end the form is
      // unfinished and the whole choice fails.
      if (this.source[this.position++] !== '}') return null;
      const exactForm = EXACT_FORMS[word];
      // `=0`, `=1` and `=2` belong to plurals only, and a plural takes no other words than the
      // known categories.
      if (kind === 'select' ? exactForm : !exactForm && !PLURAL_FORMS.has(word)) return null;
      if (exactForm) exact.set(exactForm, message);
      else forms.set(word, message);
    }
    // Exact forms come last so that they replace a category of the same name, wherever they were
    // written: `one{a} =1{b}` gives `b` for 1.
    const all = new Map([...forms, ...exact]);
    return all.size > 0 ? all : null;
  }

  private quoted(): string | undefined {
    const found = this.match(QUOTED);
    return found?.[1] ?? found?.[2];
  }

  private match(pattern: RegExp): RegExpExecArray | null {
    pattern.lastIndex = this.position;
    const found = pattern.exec(this.source);
    if (found) this.position = pattern.lastIndex;
    return found;
  }
}
