import { Camera, CameraView, useCameraPermissions } from 'expo-camera';
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import type { CodeScannerProps } from './types';

/** Shows the camera's picture and reports QR codes in it. */
export function CodeScanner({ onCode, onFailure }: CodeScannerProps): ReactNode {
  const [permission, ask] = useCameraPermissions();
  const fail = useEffectEvent(onFailure);
  useEffect(() => {
    ask().then(
      ({ granted }) => {
        if (!granted) fail();
      },
      () => fail(),
    );
  }, [ask]);
  if (!permission?.granted) return null;
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onCode(data)}
      onMountError={onFailure}
    />
  );
}

/** Returns the text of the QR code in a picture, or nothing if there is none. */
export async function codeInPicture(uri: string): Promise<string | undefined> {
  return (await Camera.scanFromURLAsync(uri, ['qr']))[0]?.data;
}
