/**
 * Import this instead of `@capacitor/core`, which the plug-ins import too. Its own dynamic import
 * would add a file to the first scripts.
 */
export { registerPlugin } from '@capacitor/core';
