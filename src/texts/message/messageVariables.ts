import { type Message, parseMessage } from './parseMessage';

/**
 * The names that a message asks its callers for, each once; null when it is broken, that is
 * when a brace is left over. Two languages of one text ask for the same names.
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
