/*
 * Collects the fields of a new project, uploads its pictures and creates it from the uploaded
 * result. The steps run strictly in turn, and a failure at any of them leaves the form open with
 * its content. After success the page closes together with the one below it, and may open the
 * member's own projects.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { createIdea, setUploadImageError, setUploadImageLoading } from '../store/actions/ideaActions';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { uploadLocal } from '../ui/forms/uploadLocal';
import { IdeaFields } from './IdeaForm/IdeaFields';
import { type IdeaForm, mistakeIn, requestBody } from './IdeaForm/ideaForm';

/** Publishes a project. */
export default function ComposeIdea({ navigation, route }: ScreenProps<'ComposeIdea'>) {
  const send = useSend();
  // Changes arrive as functions and are applied to the newest form, so two changes in quick
  // succession don't overwrite each other.
  const [form, setForm] = useState<IdeaForm>({ title: '', description: '', pictures: [] });

  async function publish() {
    Keyboard.dismiss();
    // Checked before the upload, so an incomplete form causes no request.
    const mistake = mistakeIn(form, true);
    if (mistake) return DropDownHolder.showError('', mistake);
    send(setUploadImageLoading());
    // The cover goes first, with an empty text in its place if there is none, so the pictures
    // begin at index 1 either way.
    const uploaded = await uploadLocal([form.cover ?? '', ...form.pictures]);
    if (!uploaded) return send(setUploadImageError());
    const { error } = await send(createIdea(requestBody(form, uploaded)));
    if (error) return;
    // If the member has left the form meanwhile, no other page is opened.
    const here = navigation.isFocused();
    // Also closes the page that offered what to publish.
    navigation.pop(2);
    // `here` had to be read before the pop, which takes the focus from this page. In choose mode
    // the member just returns to the page underneath.
    if (here && !route.params.chooseMode)
      navigation.navigate('Profile', { screen: 'MyIdea', params: { showEdit: true } });
  }

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={navigation.goBack} />
      <IdeaFields
        form={form}
        onChange={(change) => setForm((now) => ({ ...now, ...change(now) }))}
        counted
        navigation={navigation}
      >
        <SubmitButton title="确认发布" style={styles.submit} onPress={publish} />
      </IdeaFields>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  submit: { marginTop: 40 },
});
