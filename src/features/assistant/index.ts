/** For the main page: the way to the assistant, and what introduces it. */
export const loadAssistantEntry = async () =>
  (await import('./entry/AssistantEntry')).AssistantEntry;
