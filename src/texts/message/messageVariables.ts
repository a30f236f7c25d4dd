import { type Message, parseMessage } from './parseMessage';

/**
 * Returns the names of a message's variables, sorted and separated by commas. They must be the same
 * in all languages. Returns null if a brace is left over, which means that the message is broken.
 */
export function messageVariables(source: string): string | null {
  const names = new Set<string>();
  return collect(parseMessage(source), names) ? [...names].sort().join() : null;
}

function collect(message: Message, names: Set<string>): boolean {
  return message.every((part) => {
    if (typeof part === 'string') return !/[{}]/.test(part);
    names.add(part.variable.toLowerCase());
    return !('forms' in part) || [...part.forms.values()].every((form) => collect(form, names));
  });
}
