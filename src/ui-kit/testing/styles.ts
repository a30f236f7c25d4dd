import '../styles.css';

/**
 * Tests that measure text need all fonts loaded first, as the size of the text changes when its
 * font arrives.
 */
await Promise.all(Array.from(document.fonts, (face) => face.load()));
