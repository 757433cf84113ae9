import type { SkillRecord } from '../records/common';
import type { MyIdeaRecord } from '../records/idea';
import type { ExperienceRecord, MemberRecord } from '../records/member';
import type { JobDescriptionRecord } from '../records/need';
import type { CouponRecord, ThroughTrainTicketRecord } from '../records/payment';
import type { ProfileRecord, ReminderSettings } from '../records/profile';
import type { MyRecruitRecord } from '../records/recruit';
import type { VerificationStatusRecord } from '../records/verification';

export interface ProfileState {
  /** The signed-in member's profile. If it is changed before it has loaded, it contains only the change. */
  profile: Partial<ProfileRecord> | null;
  profileLoading: boolean;
  profileError: unknown;
  /** The member's own page, which the editors change. */
  detail: MemberRecord | null;
  detailLoading: boolean;
  detailError: unknown;
  editBaseLoading: boolean;
  notySetting: ReminderSettings | null;
  notySettingLoading: boolean;
  notySettingError: unknown;

  /** The tags chosen in the editor: the member's own skills, and those of the people wanted. */
  currentSkills: SkillRecord[];
  requiredSkills: SkillRecord[];
  /** All tags that can be chosen. */
  hotTags: SkillRecord[];
  hotTagsLoading: boolean;
  hotTagsError: unknown;
  updateTagsLoading: boolean;
  /** The names of the areas in which an investor can invest. */
  investmentTags: string[];

  roleList: ExperienceRecord[];
  roleListLoading: boolean;
  roleListError: unknown;
  /** The work that the profile will show as the member's role after saving. */
  selectedRole: ExperienceRecord | null;
  eduList: ExperienceRecord[];
  eduListLoading: boolean;
  eduListError: unknown;
  createWorkExpLoading: boolean;
  editWorkExpLoading: boolean;
  deleteWorkExpLoading: boolean;
  createEduExpLoading: boolean;
  editEduExpLoading: boolean;
  deleteEduExpLoading: boolean;

  verificationListData: Partial<VerificationStatusRecord> | null;
  verificationListLoading: boolean;
  verificationListError: unknown;
  /** Whether a quick check is being started, or its result requested. */
  verificationLoading: boolean;
  verificationError: unknown;
  /** Whether documents are being sent. */
  expVerificationLoading: boolean;
  expVerificationError: unknown;
  /** The number of a paid quick check whose result hasn't been requested yet. */
  bizNO: string | null;

  ideaList: (MyIdeaRecord | MyRecruitRecord)[];
  ideaMeta: { current_page?: number; total_pages?: number; total_count?: number };
  ideaLoading: boolean;
  ideaNoMore: boolean;
  ideaError: unknown;
  /** Shown instead of the button that publishes another project. */
  ideaAlertText: string | null;
  ideaUpdateLoading: boolean;
  ideaUpdateError: unknown;
  ideaDeleting: boolean;
  /** How many times the member has published or changed a project or listing since the start. */
  publications: number;

  /** The latest change of a need. The page that opened the editor reads these two and clears them. */
  updatedJDData: JobDescriptionRecord | null;
  deletedJDData: { id: number } | null;

  ZTCCardDateTicket: ThroughTrainTicketRecord | null;
  ZTCCardDateTicketLoading: boolean;
  ZTCCardDateTicketError: unknown;
  composingZTC: boolean;
  composingError: unknown;
  /** Whether an order is being created or checked. */
  fuqianLoading: boolean;
  /** The coupon chosen for the open checkout. */
  selectedCoupon: CouponRecord | null;
  redeemLoading: boolean;
}

export const initialProfileState: ProfileState = {
  profile: null,
  profileLoading: false,
  profileError: null,
  detail: null,
  detailLoading: false,
  detailError: null,
  editBaseLoading: false,
  notySetting: null,
  notySettingLoading: false,
  notySettingError: null,
  currentSkills: [],
  requiredSkills: [],
  hotTags: [],
  hotTagsLoading: false,
  hotTagsError: null,
  updateTagsLoading: false,
  investmentTags: [],
  roleList: [],
  roleListLoading: false,
  roleListError: null,
  selectedRole: null,
  eduList: [],
  eduListLoading: false,
  eduListError: null,
  createWorkExpLoading: false,
  editWorkExpLoading: false,
  deleteWorkExpLoading: false,
  createEduExpLoading: false,
  editEduExpLoading: false,
  deleteEduExpLoading: false,
  verificationListData: null,
  verificationListLoading: false,
  verificationListError: null,
  verificationLoading: false,
  verificationError: null,
  expVerificationLoading: false,
  expVerificationError: null,
  bizNO: null,
  ideaList: [],
  ideaMeta: {},
  ideaLoading: false,
  ideaNoMore: false,
  ideaError: null,
  ideaAlertText: null,
  ideaUpdateLoading: false,
  ideaUpdateError: null,
  ideaDeleting: false,
  publications: 0,
  updatedJDData: null,
  deletedJDData: null,
  ZTCCardDateTicket: null,
  ZTCCardDateTicketLoading: false,
  ZTCCardDateTicketError: null,
  composingZTC: false,
  composingError: null,
  fuqianLoading: false,
  selectedCoupon: null,
  redeemLoading: false,
};

/** Changes the member's own page. If it hasn't loaded yet, it contains only the change. */
export const withDetail = (state: ProfileState, patch: Partial<MemberRecord>): Partial<ProfileState> => ({
  detail: { ...state.detail, ...patch } as MemberRecord,
});
