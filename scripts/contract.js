// Exports and fields that belong to the service's contract, but that no page of the app uses.
// npm run check reports all other unused exports, and entries here that are used by now.

/** Operations and values, by file. */
const EXPORTS = {
  'src/agent/capability.ts': 'adaptVenueCapability',
  'src/agent/chatAccessRecord.ts': 'adaptPendingSearchOutcome',
  'src/agent/conversation.ts': 'messageStableKey',
  'src/agent/index.ts': `createGroupAgentApi groupAgentApi adaptCapability mergeHistory messageStableKey
    normalizeConversation sanitizeDisplayText adaptGroupAgentEvent adaptWebSocketState
    createGroupAgentFacade adaptLatestProgress adaptLiveProgress genericProgressText isProgressRegression
    parseRecommendationProjection createInitialGroupAgentState groupAgentReducer isReadyToSend`,
  'src/agent/venue.ts': 'parseGreeting',
  'src/assistant/core/messages.ts': 'historyId',
  'src/assistant/core/texts.ts': 'DEFAULT_TEXTS',
  'src/projects/IdeaDetail/IdeaDetailToolBar.tsx': 'PROJECT_REPORT_REASONS',
  'src/shell/UserToken.ts': 'UserToken',
  'src/shell/attachments/attachmentRules.ts': 'MAX_ATTACHMENTS',
  'src/shell/commonUtils/dates.ts': 'compareDateHourDiff compareStartTimeNowTime compareStartTimeEndTime',
  'src/shell/commonUtils/index.ts': 'is401 is404 hasIntersection',
  'src/shell/commonUtils/metrics.ts': 'isAndroid',
  'src/shell/commonUtils/views.ts': 'findTheLastItem',
  'src/shell/detailV2Loader.ts': 'getCurrentUserIds unwrapData',
  'src/store/actions/connectionActions.ts': `refuseLocalFriend acceptFriendRequest refuseFriendRequest
    fetchUnreadEM`,
  'src/store/actions/eventActions.ts': `fetchVenueList fetchVenueDetail composeVenue updateVenue
    deleteGroupDetail`,
  'src/store/actions/homeActions.ts': `fetchUserListFirstPageFromCache cleanEventAlert toggleDebugMode
    fetchNewUserList homeRegisterNeedSuccess`,
  'src/store/actions/ideaActions.ts': `cleanSearchData updateIdeaDetail fetchNeedTags createNeedTag
    chooseTagsItem addTagToTags updateAfterAction ideaRegisterNeedSuccess`,
  'src/store/actions/loginActions.ts': 'appleLogin bindApple unbindApple switchScreen switchLoggedIn',
  'src/store/actions/missionActions.ts': 'fetchAdRewards',
  'src/store/actions/momentActions.ts': 'resetAllTmpVars',
  'src/store/actions/profileListActions.ts': 'resetUpdatedJDData',
  'src/store/actions/recruitActions.ts': 'fetchRecruitList cleanMomentsUnread',
  'src/store/reducers/ideaReducer.ts': 'mergeIdeaDetail',
  'src/store/types/imMessageErrors.ts': 'EMMessageError',
  'src/store/types/imMessageTypes.ts': 'EMMessageStatus',
  'src/terminal/AgentTerminal/markdownPlan.ts': 'markdownTextSegments',
  'src/terminal/tools/recipient.ts': 'buildRecipientDriverPrompt',
  'src/terminal/tools/referralTest.ts': 'ReferralSelfTestReport',
};

/** Fields of the store, by slice. Pages keep the data that they show of these themselves. */
const STATE = {
  Connection: `searchList searchLoading searchError connectionInfo connectionInfoLoading
    sendConnectionLoading`,
  Event: 'groupDetail groupDetailId groupEventList',
  Home: `personalSearch eventAlert searchList searchLoading searchRefreshing searchMeta searchNoMore
    searchAlert searchFlaggedText newList newLoading newMeta newAlert unreadMomentsCount`,
  Idea: `recAlert afterClick personalSearch searchList searchLoading searchRefreshing searchMeta
    searchNoMore searchAlert searchBanner searchFlaggedText searchError needTagsLoading ideaFollowing
    ideaCommentList ideaCommentListLoading ideaCommentListMeta ideaCommentListNoMore ideaCommentListError`,
  Login: 'currentScreen',
  Mission: 'listLoading',
  Moment: 'alertOnCreate bannerData latestDataUnloaded',
  Profile: `roleListLoading roleListError eduListLoading eduListError verificationError
    expVerificationError ideaUpdateError ZTCCardDateTicketLoading ZTCCardDateTicketError composingError
    fuqianLoading`,
};

// Each value is a list of names in one string, separated by white space: `is401 is404
// hasIntersection` stands for three exports. Longer lists are template strings that run over
// several lines, so a reader has to split them at any run of white space; splitting at single
// spaces would leave line breaks and empty entries. A name counts only together with its key:
// `messageStableKey` is listed for two files and `searchList` for three slices, and each entry
// stands for itself. The keys of `EXPORTS` are paths from the project's root, those of `STATE` are
// names of slices.
module.exports = { EXPORTS, STATE };
