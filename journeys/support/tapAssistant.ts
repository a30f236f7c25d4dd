import type { Page } from 'playwright-core';
import { button } from './pageElements';

/**
 * Opens the assistant. Half of its button rests behind the edge of the screen, so the centre can't
 * be tapped.
 */
export const tapAssistant = (page: Page) =>
  button(page, 'Tembix AI').tap({ position: { x: 10, y: 25 } });
