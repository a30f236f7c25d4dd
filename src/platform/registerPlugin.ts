/**
 * Load this module dynamically instead of `@capacitor/core`. The plugins import that package too,
 * so the build would put it into a file of its own, which is loaded at start-up.
 */
export { registerPlugin } from '@capacitor/core';
