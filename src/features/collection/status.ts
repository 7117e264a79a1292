export const SAVED = 'Your Collection Plan has been saved successfully.'
export const SUBMITTED = 'You have successfully submited the Collection Plan.'
