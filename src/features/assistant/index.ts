/**
 * Loads the main page's button for the assistant, which also introduces the assistant to new users.
 */
export const loadAssistantEntry = async () =>
  (await import('./entry/AssistantEntry')).AssistantEntry;
