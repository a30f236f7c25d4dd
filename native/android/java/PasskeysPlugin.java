package com.tembix.app;

import android.os.Build;
import android.os.CancellationSignal;
import androidx.core.content.ContextCompat;
import androidx.credentials.CreateCredentialResponse;
import androidx.credentials.CreatePublicKeyCredentialRequest;
import androidx.credentials.CreatePublicKeyCredentialResponse;
import androidx.credentials.CredentialManager;
import androidx.credentials.CredentialManagerCallback;
import androidx.credentials.GetCredentialRequest;
import androidx.credentials.GetCredentialResponse;
import androidx.credentials.GetPublicKeyCredentialOption;
import androidx.credentials.PublicKeyCredential;
import androidx.credentials.exceptions.CreateCredentialCancellationException;
import androidx.credentials.exceptions.CreateCredentialException;
import androidx.credentials.exceptions.CreateCredentialNoCreateOptionException;
import androidx.credentials.exceptions.CreateCredentialProviderConfigurationException;
import androidx.credentials.exceptions.CreateCredentialUnsupportedException;
import androidx.credentials.exceptions.GetCredentialCancellationException;
import androidx.credentials.exceptions.GetCredentialException;
import androidx.credentials.exceptions.GetCredentialProviderConfigurationException;
import androidx.credentials.exceptions.GetCredentialUnsupportedException;
import androidx.credentials.exceptions.NoCredentialException;
import androidx.credentials.exceptions.domerrors.DomError;
import androidx.credentials.exceptions.domerrors.InvalidStateError;
import androidx.credentials.exceptions.domerrors.NotAllowedError;
import androidx.credentials.exceptions.domerrors.SecurityError;
import androidx.credentials.exceptions.domerrors.TimeoutError;
import androidx.credentials.exceptions.publickeycredential.CreatePublicKeyCredentialDomException;
import androidx.credentials.exceptions.publickeycredential.GetPublicKeyCredentialDomException;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Collections;
import org.json.JSONException;

/** Creates and uses passkeys for the app. A web page inside the shell can't do this itself. */
@CapacitorPlugin(name = "Passkeys")
public class PasskeysPlugin extends Plugin {

    private CredentialManager manager;

    @Override
    public void load() {
        manager = CredentialManager.create(getContext());
    }

    @PluginMethod
    public void isSupported(PluginCall call) {
        JSObject result = new JSObject();
        result.put("supported", Build.VERSION.SDK_INT >= Build.VERSION_CODES.P);
        call.resolve(result);
    }

    @PluginMethod
    public void create(PluginCall call) {
        manager.createCredentialAsync(
            getActivity(),
            new CreatePublicKeyCredentialRequest(call.getObject("options").toString()),
            new CancellationSignal(),
            ContextCompat.getMainExecutor(getContext()),
            new CredentialManagerCallback<CreateCredentialResponse, CreateCredentialException>() {
                @Override
                public void onResult(CreateCredentialResponse response) {
                    resolveWith(
                        call,
                        ((CreatePublicKeyCredentialResponse) response).getRegistrationResponseJson()
                    );
                }

                @Override
                public void onError(CreateCredentialException exception) {
                    call.reject(exception.getMessage(), problemOf(exception), exception);
                }
            }
        );
    }

    @PluginMethod
    public void sign(PluginCall call) {
        GetPublicKeyCredentialOption option = new GetPublicKeyCredentialOption(
            call.getObject("options").toString()
        );
        manager.getCredentialAsync(
            getActivity(),
            new GetCredentialRequest(Collections.singletonList(option)),
            new CancellationSignal(),
            ContextCompat.getMainExecutor(getContext()),
            new CredentialManagerCallback<GetCredentialResponse, GetCredentialException>() {
                @Override
                public void onResult(GetCredentialResponse response) {
                    resolveWith(
                        call,
                        ((PublicKeyCredential) response.getCredential()).getAuthenticationResponseJson()
                    );
                }

                @Override
                public void onError(GetCredentialException exception) {
                    call.reject(exception.getMessage(), problemOf(exception), exception);
                }
            }
        );
    }

    private static void resolveWith(PluginCall call, String credential) {
        try {
            JSObject result = new JSObject();
            result.put("credential", new JSObject(credential));
            call.resolve(result);
        } catch (JSONException exception) {
            call.reject(exception.getMessage(), "other", exception);
        }
    }

    /** Returns a `PasskeyProblem` of the app (`src/platform/passkeys/PasskeyError.ts`). */
    private static String problemOf(Exception exception) {
        if (
            exception instanceof CreateCredentialCancellationException ||
            exception instanceof GetCredentialCancellationException
        ) return "cancelled";
        if (exception instanceof NoCredentialException) return "noPasskey";
        if (exception instanceof CreateCredentialNoCreateOptionException) return "noProvider";
        if (
            exception instanceof CreateCredentialProviderConfigurationException ||
            exception instanceof GetCredentialProviderConfigurationException
        ) return "noGoogleServices";
        if (
            exception instanceof CreateCredentialUnsupportedException ||
            exception instanceof GetCredentialUnsupportedException
        ) return "unsupported";
        if (exception instanceof CreatePublicKeyCredentialDomException) {
            return problemOf(((CreatePublicKeyCredentialDomException) exception).getDomError());
        }
        if (exception instanceof GetPublicKeyCredentialDomException) {
            return problemOf(((GetPublicKeyCredentialDomException) exception).getDomError());
        }
        return "other";
    }

    private static String problemOf(DomError error) {
        if (error instanceof InvalidStateError) return "passkeyExists";
        if (error instanceof NotAllowedError) return "cancelled";
        if (error instanceof SecurityError) return "wrongDomain";
        if (error instanceof TimeoutError) return "timeout";
        return "other";
    }
}
