/*
 * Draws attachments at two stages: as drafts that wait to be sent, and as parts of a message.
 * Nothing here keeps state: counts and lists come in as properties, and each tap goes back through
 * a callback, so a new or removed draft shows up only when the owner passes new properties. The
 * stages use different types, but share the icons, the shortened names and the line with type and
 * size.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import documentIcon from '../image/assistant_document.png';
import clip from '../image/assistant_paperclip.png';
import photoIcon from '../image/assistant_photo.png';
import placeholder from '../image/image.png';
import pdfIcon from '../image/pdf_file.png';
import type { AttachmentDraft } from '../shell/attachments/attachmentService';
import { type AttachmentView, formatSize } from '../shell/attachments/views';
import { FallbackImage } from '../ui/FallbackImage';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { assistantStyles, colors } from './assistantStyles';

/** Shortens a file name in the middle, since its beginning and its end say more. */
const shortened = (name: string, side: number) =>
  name.length <= 2 * side + 1 ? name : `${name.slice(0, side)}…${name.slice(-side)}`;

/**
 * A missing extension is dropped together with its separator: `pdf` gives `PDF · ` and the size,
 * no extension gives the size alone.
 */
const factsOf = ({ extension, size }: { extension?: string; size: number }) =>
  [extension?.toUpperCase(), formatSize(size)].filter(Boolean).join(' · ');

/**
 * Every type other than PDF gets the general document icon, also a photo in a message that has no
 * picture address.
 */
const iconOf = ({ mime }: { mime: string }) => (mime === 'application/pdf' ? pdfIcon : documentIcon);

interface AttachmentPickerBarProps {
  count: number;
  /**
   * Reaching it turns off both buttons. The strip of drafts has its own `limit` with the same
   * default, so a caller that changes one has to change the other for the hints to agree.
   */
  limit?: number;
  disabled?: boolean;
  onPickPhoto: () => void;
  onPickFile: () => void;
}

/** The buttons that add photos and files to a message. */
export function AttachmentPickerBar({ count, limit = 5, disabled, ...does }: AttachmentPickerBarProps) {
  // With a limit of 5, a count of 4 leaves the buttons on and the hint reads 4/5. From 5 upwards
  // they are off and the hint names the limit instead.
  const full = count >= limit;
  const off = disabled || full;
  // `title` is the key, the visible text and the end of the spoken label. What remains after
  // `title` and `icon` goes to `Touch` as it is.
  const entries = [
    { title: '照片', icon: photoIcon, onPress: does.onPickPhoto, testID: 'attachment-pick-photo' },
    { title: '文件', icon: clip, onPress: does.onPickFile, testID: 'attachment-pick-file' },
  ];
  return (
    <View style={[assistantStyles.row, styles.bar]}>
      {entries.map(({ title, icon, ...entry }) => (
        <Touch
          key={title}
          {...entry}
          label={`选择${title}`}
          disabled={off}
          style={[assistantStyles.row, styles.entry, off && styles.off]}
        >
          <Picture source={icon} style={styles.icon} />
          <Text style={assistantStyles.text}>{title}</Text>
        </Touch>
      ))}
      <Text style={[assistantStyles.small, styles.hint]}>
        {full ? `最多一次发送 ${limit} 个附件` : `每个不超过 20MB，已选 ${count}/${limit}`}
      </Text>
    </View>
  );
}

interface PendingAttachmentStripProps {
  items: readonly AttachmentDraft[];
  /**
   * Replaces the hint below the drafts while it is not empty.
   */
  phase?: string;
  /**
   * Only appears in the hint. It does not shorten `items`.
   */
  limit?: number;
  onRemove: (requestId: string) => void;
}

/** The photos and files that will be sent with the next message. */
export function PendingAttachmentStrip({ items, phase, limit = 5, onRemove }: PendingAttachmentStripProps) {
  // Without drafts the hint disappears too, so the strip takes no room.
  if (!items.length) return null;
  return (
    <View>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {items.map((draft, position) => {
          // A draft is judged by its MIME type, whereas an attachment in a message brings its own
          // `isPhoto`.
          const isPhoto = draft.mime.startsWith('image/');
          // The key is the request id, so the other drafts keep their views when one is removed.
          // Names of up to 37 characters stay whole; one of 38 becomes its first 18, an ellipsis
          // and its last 18.
          return (
            <View key={draft.requestId} style={[assistantStyles.card, assistantStyles.row, styles.draft]}>
              {isPhoto ? (
                <FallbackImage source={{ uri: draft.uri }} alt={placeholder} style={styles.preview} />
              ) : (
                <Picture source={iconOf(draft)} style={styles.file} />
              )}
              <View style={styles.names}>
                <Text numberOfLines={2} style={assistantStyles.small}>
                  {shortened(draft.name, 18)}
                </Text>
                <Text
                  style={assistantStyles.small}
                >{`${isPhoto ? '图片' : '文件'} · ${factsOf(draft)}`}</Text>
              </View>
              <Touch
                label={`移除附件 ${draft.name}`}
                testID={`attachment-remove-${position}`}
                hitSlop={12}
                onPress={() => onRemove(draft.requestId)}
              >
                <Text style={styles.cross}>×</Text>
              </Touch>
            </View>
          );
        })}
      </ScrollView>
      <Text style={[assistantStyles.small, styles.phase]}>
        {phase || `最多 ${limit} 个，每个 20MB，已选 ${items.length} 个`}
      </Text>
    </View>
  );
}

interface MessageAttachmentsProps {
  items: readonly AttachmentView[];
  onOpen: (item: AttachmentView) => void;
  /**
   * Moves the attachments to the right edge.
   */
  own?: boolean;
}

/** The photos and files inside a message. */
export function MessageAttachments({ items, onOpen, own }: MessageAttachmentsProps) {
  if (!items.length) return null;
  return (
    <View style={[styles.attachments, own && styles.ownAttachments]}>
      {items.map((item, position) => {
        // The thumbnail is preferred to the full picture. The result is empty for a file, and for
        // a photo with neither address; both are then drawn as a card with icon, name and size.
        const picture = item.isPhoto ? item.thumbnail || item.url : '';
        return (
          <Touch
            key={item.id}
            testID={`attachment-open-${position}`}
            label={item.isPhoto ? '查看原图' : `打开附件 ${item.name}`}
            style={picture ? styles.photo : [assistantStyles.card, assistantStyles.row, styles.document]}
            onPress={() => onOpen(item)}
          >
            {picture ? (
              <FallbackImage whole source={{ uri: picture }} alt={placeholder} style={styles.photo} />
            ) : (
              <>
                <Picture source={iconOf(item)} style={styles.file} />
                <View style={styles.names}>
                  <Text numberOfLines={1} style={assistantStyles.text}>
                    {shortened(item.name, 14)}
                  </Text>
                  <Text style={assistantStyles.small}>{factsOf(item)}</Text>
                </View>
              </>
            )}
          </Touch>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 12 },
  entry: { minHeight: 44, gap: 4 },
  off: { opacity: 0.45 },
  icon: { width: 19, height: 19 },
  hint: { flex: 1, fontSize: 12, textAlign: 'right' },
  strip: { gap: 8, paddingBottom: 6 },
  phase: { paddingBottom: 6 },
  draft: { gap: 10, padding: 8, paddingRight: 14 },
  preview: { width: 40, height: 40, borderRadius: 5 },
  file: { width: 30, height: 30 },
  names: { flexShrink: 1, maxWidth: 170 },
  cross: { fontSize: 20, lineHeight: 24, color: colors.small },
  attachments: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  ownAttachments: { justifyContent: 'flex-end' },
  photo: { width: 160, height: 140, borderRadius: 6 },
  document: { gap: 10, padding: 10 },
});
