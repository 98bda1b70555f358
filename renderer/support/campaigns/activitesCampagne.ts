export const validateCampaignActivityContent = (_: string): 'invalid' | 'tooLarge' | null => null
