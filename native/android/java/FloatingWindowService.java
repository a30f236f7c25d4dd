package com.tembix.app;

import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.app.Service;
import android.content.Context;
import android.content.Intent;
import android.content.pm.ServiceInfo;
import android.os.Build;
import android.os.IBinder;

/** Keeps the app running in the background while the floating window needs its prices. */
public class FloatingWindowService extends Service {

    private static final String CHANNEL = "floating_window";
    private static final String TEXT = "text";
    private static final int NOTIFICATION = 1;

    /**
     * `text` tells the user why the app is running. The app is in the foreground, so `startService` is enough. Unlike
     * `startForegroundService`, it allows the service to be stopped immediately.
     */
    static void start(Context context, String text) {
        context.startService(new Intent(context, FloatingWindowService.class).putExtra(TEXT, text));
    }

    static void stop(Context context) {
        context.stopService(new Intent(context, FloatingWindowService.class));
    }

    @Override
    public int onStartCommand(Intent intent, int flags, int startId) {
        Notification notification = notificationWith(intent.getStringExtra(TEXT));
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.UPSIDE_DOWN_CAKE) {
            startForeground(NOTIFICATION, notification, ServiceInfo.FOREGROUND_SERVICE_TYPE_SPECIAL_USE);
        } else {
            startForeground(NOTIFICATION, notification);
        }
        // Don't restart the service after Android has ended the app: the window is gone, too.
        return START_NOT_STICKY;
    }

    private Notification notificationWith(String text) {
        NotificationManager manager = getSystemService(NotificationManager.class);
        manager.createNotificationChannel(new NotificationChannel(CHANNEL, text, NotificationManager.IMPORTANCE_LOW));
        Intent app = new Intent(this, MainActivity.class);
        return new Notification.Builder(this, CHANNEL)
            .setSmallIcon(R.drawable.ic_floating_window)
            .setContentTitle(text)
            .setContentIntent(PendingIntent.getActivity(this, 0, app, PendingIntent.FLAG_IMMUTABLE))
            .setOngoing(true)
            .build();
    }

    @Override
    public IBinder onBind(Intent intent) {
        return null;
    }
}
