import { copyFileSync, cpSync, existsSync } from 'node:fs';
import { editFile, insertAfter, replaceText } from './edit.mjs';

const APP = 'android/app';
const PROJECT_FILE = 'native/android/google-services.json';
const SIGNING_FILE = 'native/android/signing.properties';

const LINKS = `

            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="tembix" />
            </intent-filter>`;

/** Without the last lines the store hides the app from devices that lack one of them. */
const CAMERA_AND_MICROPHONE = `
    <uses-permission android:name="android.permission.RECORD_AUDIO" />
    <uses-permission android:name="android.permission.MODIFY_AUDIO_SETTINGS" />
    <uses-permission android:name="android.permission.CAMERA" />
    <uses-feature android:name="android.hardware.camera" android:required="false" />
    <uses-feature android:name="android.hardware.camera.autofocus" android:required="false" />
    <uses-feature android:name="android.hardware.microphone" android:required="false" />`;

/** Prices over other apps, with the app running behind them. */
const FLOATING_WINDOW = `
    <uses-permission android:name="android.permission.SYSTEM_ALERT_WINDOW" />
    <uses-permission android:name="android.permission.FOREGROUND_SERVICE" />
    <uses-permission android:name="android.permission.FOREGROUND_SERVICE_SPECIAL_USE" />`;

const FLOATING_WINDOW_SERVICE = `

        <service
            android:name=".FloatingWindowService"
            android:exported="false"
            android:foregroundServiceType="specialUse">
            <property
                android:name="android.app.PROPERTY_SPECIAL_USE_FGS_SUBTYPE"
                android:value="Live prices in a window that the user keeps over other apps" />
        </service>`;

/** Android tells only who asks in advance whether an app is there: the store, and a camera. */
const OTHER_APPS = `
    <queries>
        <package android:name="com.android.vending" />
        <intent>
            <action android:name="android.media.action.IMAGE_CAPTURE" />
        </intent>
    </queries>`;

function editManifest(manifest) {
  let text = insertAfter(manifest, '</intent-filter>', LINKS);
  text = insertAfter(text, '<!-- Permissions -->\n', CAMERA_AND_MICROPHONE);
  text = insertAfter(text, '<!-- Permissions -->\n', OTHER_APPS);
  text = insertAfter(text, '<!-- Permissions -->\n', FLOATING_WINDOW);
  text = insertAfter(text, '</activity>', FLOATING_WINDOW_SERVICE);
  text = insertAfter(
    text,
    'android:name=".MainActivity"',
    '\n            android:screenOrientation="portrait"',
  );
  // The session stays on the phone that signed in.
  text = replaceText(text, 'android:allowBackup="true"', 'android:allowBackup="false"');
  // Copies from phone to phone don't ask for that, but for rules. A library has others for both.
  text = insertAfter(
    text,
    'android:allowBackup="false"',
    `
        android:dataExtractionRules="@xml/data_extraction_rules"
        tools:replace="android:allowBackup,android:dataExtractionRules"`,
  );
  return insertAfter(text, '<manifest', ' xmlns:tools="http://schemas.android.com/tools"');
}

/** For passkeys; the second lets Google's service keep them. */
const CREDENTIALS = `
    implementation "androidx.credentials:credentials:1.5.0"
    implementation "androidx.credentials:credentials-play-services-auth:1.5.0"`;

/** For our own sockets and the proxy of test builds; other libraries bring both along. */
const NETWORK = `
    implementation "androidx.webkit:webkit:$androidxWebkitVersion"
    implementation "com.squareup.okhttp3:okhttp:4.12.0"`;

/** A report without the build's id would end the app: the reporter's own plug-in writes it. */
function addCrashReporter() {
  copyFileSync(PROJECT_FILE, `${APP}/google-services.json`);
  editFile('android/build.gradle', (text) =>
    insertAfter(
      text,
      'dependencies {',
      "\n        classpath 'com.google.firebase:firebase-crashlytics-gradle:3.0.2'",
    ),
  );
  editFile(`${APP}/build.gradle`, (text) =>
    insertAfter(
      text,
      "apply plugin: 'com.google.gms.google-services'",
      "\n        apply plugin: 'com.google.firebase.crashlytics'",
    ),
  );
}

/** The key that signs releases stays where it is, outside of the project. */
const SIGNING = `
    def signing = new Properties()
    file('../../${SIGNING_FILE}').withInputStream { signing.load(it) }
    signingConfigs {
        release {
            storeFile file(signing['storeFile'])
            storePassword signing['storePassword']
            keyAlias signing['keyAlias']
            keyPassword signing['keyPassword']
        }
    }`;

const signReleases = (text) =>
  insertAfter(
    insertAfter(text, '\nandroid {', SIGNING),
    'release {\n            minifyEnabled false',
    '\n            signingConfig signingConfigs.release',
  );

/** "2.0.1119" is 20001119: a store only takes numbers that grow. */
function versionCode(version) {
  const [major, minor, patch] = version.split('.').map(Number);
  return major * 10_000_000 + minor * 100_000 + patch;
}

/** Writes into the generated project what the app needs of it. */
export function prepareAndroid(version) {
  cpSync('native/android/java', `${APP}/src/main/java/com/tembix/app`, { recursive: true });
  cpSync('native/android/res', `${APP}/src/main/res`, { recursive: true });
  // Our own code is written for Android 8 and later; the plug-ins take the version from here, too.
  editFile('android/variables.gradle', (text) =>
    replaceText(text, 'minSdkVersion = 24', 'minSdkVersion = 26'),
  );
  editFile(`${APP}/src/main/AndroidManifest.xml`, editManifest);
  editFile(`${APP}/build.gradle`, (template) => {
    let text = insertAfter(template, 'dependencies {', CREDENTIALS);
    text = insertAfter(text, 'dependencies {', NETWORK);
    text = replaceText(text, 'versionCode 1', `versionCode ${versionCode(version)}`);
    return replaceText(text, 'versionName "1.0"', `versionName "${version}"`);
  });
  if (existsSync(PROJECT_FILE)) addCrashReporter();
  if (existsSync(SIGNING_FILE)) editFile(`${APP}/build.gradle`, signReleases);
}
